import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useShared } from '@/shared'

/**
 * Returns a function for the button that scans an invoice. It opens the scanner, and then the page of the scanned
 * invoice. If the user wants to type the invoice's data instead, it opens the form for that. If the user closes the
 * scanner, no page opens.
 *
 * From the invoice's page, the user can create a consumption record. When this record is saved, the list of records
 * opens. If you pass "consumelist", the user returns to the calling page instead, but only after scanning an invoice,
 * not after typing its data.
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
