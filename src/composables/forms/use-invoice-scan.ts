import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Scans the code of an invoice and opens its page, or the form for whoever would rather type it. `fromtag` tells that
 * page where the way back from the consumption record leads.
 */
export function useInvoiceScan(fromtag?: 'consumelist') {
  const { native } = usePhone()
  const { utils } = useShared()

  return ignoreWhileRunning(async () => {
    const { result, from, data = '' } = await native.scan.scan()
    if (result !== 'success') return
    if (from === 'manual') utils.open('components/bill/add-bill')
    if (from === 'qrcode')
      utils.open('components/bill/bill-detail', { params: data.replace('\0', ''), from, fromtag })
  })
}
