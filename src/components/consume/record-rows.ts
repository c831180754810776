// The rows of the list of consumption records, and the rule that decides which records can be claimed together.
import { toTwoDecimals } from '#domain/amounts'
import { AutoState, CostKind, Delegation, FillState } from '#domain/codes/lines'
import type { ConsumeLine, PassedLine } from '#domain/records/line'
import { hasField } from '#domain/rules/claims/fields'
import { toFormValues } from '#domain/rules/claims/records'
import { insurances, kindOf, payerOf } from '@/shared/business/cost-kinds'
import { dates } from '@/shared/business/dates'
import { directionPicture } from '@/shared/business/routes'
import { backgrounds } from '@/shared/tones'
import { areOfOneDepartment, namesOf } from '@/widgets/claims/line-texts'

const { formatDate, durationDay } = dates

export interface MonthRow {
  /** the month under which the server lists the record, such as 2024-05 */
  month: string
  line: ConsumeLine
}

/**
 * Groups the rows by month, and otherwise keeps their order. The server groups only the records of one page: the next
 * page can have more records of the same month.
 */
export function recordsByMonth(rows: readonly MonthRow[]): MonthRow[] {
  const months = new Set(rows.map(({ month }) => month))
  return [...months].flatMap((month) => rows.filter((row) => row.month === month))
}

function badgeOf(line: ConsumeLine): string | undefined {
  if (line.reimItem === CostKind.stay) return 'assets:live_b.png'
  return hasField(line, 'tripDir') ? directionPicture(line.tripDir, 'b') : undefined
}

function titleOf({
  reimItem,
  startPoint,
  endPoint,
  merchantName,
  hotelName,
  insuranceType,
}: ConsumeLine): string {
  if (reimItem === CostKind.meal) return merchantName
  if (reimItem === CostKind.insurance) return insurances[insuranceType] ?? ''
  if (reimItem === CostKind.stay) return hotelName
  if (hasField({ reimItem, invoiceKind: '' }, 'startPoint'))
    return startPoint && endPoint ? `${startPoint}-${endPoint}` : ''
  return kindOf(reimItem)?.title ?? ''
}

function timeOf(line: ConsumeLine): { date: string; count?: number } {
  const { reimItem, startDate, endDate } = line
  if (reimItem === CostKind.stay)
    return {
      date: `${formatDate(startDate)} 至 ${formatDate(endDate)}`,
      count: startDate && endDate ? Math.abs(durationDay(startDate, endDate)) : undefined,
    }
  const { lineDate, lineTime } = toFormValues(line)
  return { date: kindOf(reimItem) ? `${lineDate} ${lineTime}`.trim() : '' }
}

/** the props of `list-consume-item` for a record that the system has created without an amount */
const withoutAmount = {
  borderwidth: 4,
  bordercolor: backgrounds.noted,
  opacityvalue: 0.5,
  date: '— - — - —',
  money: '-',
}

/** Returns the props of `list-consume-item` for a record, except those for selecting and deleting the record. */
export function recordRow(line: ConsumeLine) {
  const { reimItem, lineType, acntDeptIdName: department } = line
  const kind = kindOf(reimItem)
  const { name: paytypename, listTone } = payerOf(lineType)
  return {
    lineid: line.lineId,
    modifystate: String(line.modifyState),
    itemicon: kind && `assets:${kind.icon}`,
    itemtype: kind?.name,
    itemfly: badgeOf(line),
    itembackground: line.delegateStatus === Delegation.handedOver ? backgrounds.delegated : undefined,
    title: titleOf(line),
    name: namesOf(line),
    ...timeOf(line),
    money: toTwoDecimals(line.reimAmount),
    paytypename,
    tone: listTone,
    showfill: line.fillState === FillState.incomplete,
    showdepart: !!department,
    departmentname: department && department.length > 5 ? `···${department.slice(-5)}` : department,
    ...(line.autoStatus === AutoState.created && !line.reimAmount && withoutAmount),
  }
}

/**
 * Returns a validation error if the records can't be claimed together: one of them is incomplete or has no consumer, or
 * different departments bear their costs. Returns undefined for `[]`.
 */
export function validateSelection(lines: readonly PassedLine[]): string | undefined {
  if (lines.some(({ fillState }) => fillState === FillState.incomplete)) return '请先补填信息'
  if (lines.some(({ retinues }) => !retinues?.length)) return '选择的消费记录，必须带有消费者'
  return areOfOneDepartment(lines) ? undefined : '请选择费用归属部门相同的消费记录'
}
