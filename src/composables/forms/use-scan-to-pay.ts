import { usePhone } from '@/phone'
import { useRefusal } from '@/composables/answers/use-refusal'
import { once } from '@/composables/sending/once'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'

/** Scans the code of a shop and opens the page on which the user pays there. */
export function useScanToPay() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const tellRefusal = useRefusal()

  async function open(qrCode: string): Promise<void> {
    const answer = await api.ask('payQrcodeQuery', qrCode)
    if (!answer.data) return tellRefusal(answer)
    await utils.openWith('merchantInfo', { ...answer.data, qrCode }, 'components/meal/pay', { from: 'pay' })
  }

  return once(async () => {
    const { result, from, data: qrCode } = await native.scan.pay()
    // Whoever went on elsewhere meanwhile would find the payment over another page.
    if (result === 'success' && from === 'pay' && qrCode) await busy(open(qrCode))
  })
}
