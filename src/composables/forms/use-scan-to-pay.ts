import { usePhone } from '@/phone'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'

/**
 * Returns a function for the button with which the user pays in a shop. It scans the shop's code, loads the shop, and
 * opens the page for the payment. If the shop can't be loaded, a toast shows why. If the user closes the scanner, no
 * page opens.
 */
export function useScanToPay() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const showError = useErrorToast()

  async function open(qrCode: string): Promise<void> {
    const response = await api.request('payQrcodeQuery', qrCode)
    if (!response.data) return showError(response)
    await utils.openWith('merchantInfo', { ...response.data, qrCode }, 'components/meal/pay', { from: 'pay' })
  }

  return ignoreWhileRunning(async () => {
    const { result, from, data: qrCode } = await native.scan.pay()
    // `busy` keeps the user on this page. If they opened another page, the payment page would appear on top of it.
    if (result === 'success' && from === 'pay' && qrCode) await busy(open(qrCode))
  })
}
