import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { once } from './once'
import { useRefusal } from './use-refusal'

/** Scans the code of a shop and opens the page on which the user pays there. */
export function useScanToPay() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const tellRefusal = useRefusal()

  return once(async () => {
    const { result, from, data: qrCode } = await native.scan.pay()
    if (result !== 'success' || from !== 'pay' || !qrCode) return
    const answer = await api.ask('payQrcodeQuery', qrCode)
    const { retCode, data } = answer
    if (retCode !== '200' || !data) return tellRefusal(answer)
    await utils.openWith('merchantInfo', { ...data, qrCode }, 'components/meal/pay', { from: 'pay' })
  })
}
