import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Returns a function that scans the code of an invoice and opens the invoice's page. If the user prefers to type the
 * invoice, the form for that opens instead. If they cancel the scan, nothing opens.
 *
 * On the invoice's page the user can create a consumption record. After the record has been saved, the list of records
 * opens. Pass `fromtag` if the user should return to the calling page instead. It has no effect on typed invoices.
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
