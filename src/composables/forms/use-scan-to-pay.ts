import { usePhone } from '@/phone'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'

/** Scans the code of a shop and opens the page on which the user pays there. */
export function useScanToPay() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const showError = useErrorToast()

  async function open(qrCode: string): Promise<void> {
    const answer = await api.request('payQrcodeQuery', qrCode)
    if (!answer.data) return showError(answer)
    await utils.openWith('merchantInfo', { ...answer.data, qrCode }, 'components/meal/pay', { from: 'pay' })
  }

  return ignoreWhileRunning(async () => {
    const { result, from, data: qrCode } = await native.scan.pay()
    // Whoever went on elsewhere meanwhile would find the payment over another page.
    if (result === 'success' && from === 'pay' && qrCode) await busy(open(qrCode))
  })
}
