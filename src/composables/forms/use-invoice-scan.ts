import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Returns a function that scans an invoice's code and opens the invoice, or the form for typing it in if the user
 * prefers that. With `fromtag`, saving the invoice as a consumption record leads back to the calling page. Without it,
 * that opens the list of records.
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
