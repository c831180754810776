// What the company pays for on a journey, in the words of the page that tells it.
import type { TravelStandard } from '@/shared/records/traveller'

const seats: Record<string, string | undefined> = { '1': '经济舱', '2': '商务舱', '3': '头等舱' }

interface StandardRow {
  label: string
  areaGroup: string
  chargeStandard: string
}

/** Only the first row of several has the label. */
function rowsOf<Entry>(
  label: string,
  entries: Entry[],
  read: (entry: Entry) => [areaGroup: string, chargeStandard: string],
): StandardRow[] {
  const rows = entries.length ? entries.map(read) : [['', '无'] as const]
  return rows.map(([areaGroup, chargeStandard], index) => ({
    label: index ? ' ' : label,
    areaGroup,
    chargeStandard,
  }))
}

export function standardsOf(standard: Partial<TravelStandard>) {
  const { bgtType, bgtCostStdList = [], fltType, fltStdList = [] } = standard
  const { travelType, travelAllowanceAmount = 0, quotaType, quota, balance } = standard
  return {
    lodging: rowsOf('住宿标准:', bgtType === '1' ? bgtCostStdList : [], ({ areaGroup, price }) => [
      areaGroup,
      `${price} 元/天`,
    ]),
    flights: rowsOf('航班标准:', fltType === '1' ? fltStdList : [], ({ planeSpace }) => [
      '',
      seats[planeSpace] ?? '无',
    ]),
    allowance:
      travelType === '1' && Number(travelAllowanceAmount) > 0 ? `${travelAllowanceAmount} 元/天` : '无',
    meals: quotaType === '1' ? { quota: quota || '无', balance } : undefined,
  }
}
