import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Returns a function that scans the code of an invoice and opens the invoice's page. If the user prefers to type the
 * invoice, the form for that opens instead.
 *
 * On the invoice's page the user can save a consumption record. With `fromtag`, this leads back to the calling page.
 * Without it, and for typed invoices, it opens the list of records.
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
