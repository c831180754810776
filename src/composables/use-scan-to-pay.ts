import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { once } from './once'

/** Scans the code of a shop and opens the page on which the user pays there. */
export function useScanToPay() {
  const { native } = usePhone()
  const { api, utils } = useShared()

  return once(async () => {
    const { result, from, data: qrCode } = await native.scan.pay()
    if (result !== 'success' || from !== 'pay' || !qrCode) return
    const { retCode, data } = await api.ask('payQrcodeQuery', qrCode)
    if (retCode !== '200' || !data) return
    await utils.openWith('merchantInfo', { ...data, qrCode }, 'components/meal/pay', { from: 'pay' })
  })
}
