// The texts of the page that shows the user's travel standard: what the company pays for on business trips.
import { amountText, optionalText } from '#domain/amounts'
import { StandardCabin, StandardState } from '#domain/codes/travellers'
import type { TravelStandard } from '#domain/records/traveller'

const seats: Record<StandardCabin, string> = {
  [StandardCabin.economy]: '经济舱',
  [StandardCabin.business]: '商务舱',
  [StandardCabin.first]: '头等舱',
}

interface StandardRow {
  label: string
  areaGroup: string
  chargeStandard: string
}

/** Returns the rows for one part of the travel standard, such as the hotel prices. */
function rowsOf<Entry>(
  label: string,
  entries: Entry[] | undefined,
  read: (entry: Entry) => [areaGroup: string, chargeStandard: string],
): StandardRow[] {
  const rows = entries?.length ? entries.map(read) : [['', '无'] as const]
  return rows.map(([areaGroup, chargeStandard], index) => ({
    label: index ? ' ' : label,
    areaGroup,
    chargeStandard,
  }))
}

/** Returns the texts of the page `travel-standard`. */
export function standardsOf(standard: Partial<TravelStandard>) {
  const { bgtType, bgtCostStdList, fltType, fltStdList } = standard
  const { travelType, travelAllowanceAmount = 0, quotaType, quota, balance } = standard
  return {
    /** hotel prices by area, for the widget `standard-row` */
    lodging: rowsOf(
      '住宿标准:',
      bgtType === StandardState.set ? bgtCostStdList : undefined,
      ({ areaGroup, price }) => [areaGroup, optionalText`${amountText(price)} 元/天`],
    ),
    /** cabin classes, for the widget `standard-row` */
    flights: rowsOf('航班标准:', fltType === StandardState.set ? fltStdList : undefined, ({ planeSpace }) => [
      '',
      seats[planeSpace] ?? '无',
    ]),
    /** the travel allowance for one day, such as "100 元/天", or "无" */
    allowance:
      travelType === StandardState.set && travelAllowanceAmount > 0
        ? `${amountText(travelAllowanceAmount)} 元/天`
        : '无',
    /**
     * the monthly meal quota ("无" if it is 0), and the amount that is left (`balance`); undefined if the company hasn't
     * set a quota
     */
    meals: quotaType === StandardState.set ? { quota: amountText(quota || '') || '无', balance } : undefined,
  }
}
