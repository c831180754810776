// The form of the editor `add-xf` for one line of a claim: its rows for each cost kind, and its validation.
import { assign } from '#domain/assign'
import { ClaimType } from '#domain/codes/claims'
import { isOneOf, readCode } from '#domain/codes/code'
import { InvoiceKind } from '#domain/codes/invoices'
import { CostKind, journeyKinds } from '#domain/codes/lines'
import type { TripDirection } from '#domain/codes/trips'
import { dayOf, dayText, readDate, timeText } from '#domain/dates'
import type { PassedLine } from '#domain/records/line'
import { validateTax } from '#domain/rules/claims/invoice-tax'
import { readNumber } from '#domain/typed-texts'
import { checks } from '@/shared/business/validators'

type Texts = Record<
  | 'startDate'
  | 'endDate'
  | 'startPoint'
  | 'endPoint'
  | 'travelCity'
  | 'remarks'
  | 'wentPlace'
  | 'purpose'
  | 'lineDate',
  string
>
/** A line of a claim. The amount and the tax are texts in the form, and numbers when the line is sent. */
interface TypedLine extends Texts {
  reimItem: CostKind | ''
  tripDir: TripDirection | ''
  invoiceKind: InvoiceKind | ''
  reimAmount: string | number
  /** the tax of a special invoice, "" for other invoices */
  invoiceTax: string | number
}

/** A line while the user edits it. `lineDate` is only the day: the time is in `time`. */
interface LineForm extends TypedLine {
  /** the time of a journey, HH:mm; "" for other lines */
  time: string
  /** whether the line is for local travel */
  isVisit: boolean
}

type Layout = 'visit' | 'journey' | 'stay' | 'plain'

/**
 * Returns which rows the form shows for a line: 'visit' stands for local travel, 'journey' for flights, trains, coaches
 * and cars, 'stay' for hotels, and 'plain' for everything else.
 */
export function layoutOf({ isVisit, reimItem }: Pick<LineForm, 'isVisit' | 'reimItem'>): Layout {
  if (isVisit) return 'visit'
  if (isOneOf(reimItem, ...journeyKinds, CostKind.car)) return 'journey'
  return reimItem === CostKind.stay ? 'stay' : 'plain'
}

/**
 * Returns an empty line for the form of `add-xf`, with the date `today` (yyyy-MM-dd). If `isVisit` is set, the line is
 * for local travel, and the user can't change its cost kind.
 */
export const newLine = (today: string, isVisit: boolean): LineForm => ({
  reimItem: isVisit ? CostKind.localTravel : '',
  reimAmount: '',
  lineDate: today,
  startDate: '',
  endDate: '',
  startPoint: '',
  endPoint: '',
  travelCity: '',
  remarks: '',
  wentPlace: '',
  purpose: '',
  tripDir: '',
  invoiceKind: '',
  invoiceTax: '',
  time: '',
  isVisit,
})

/**
 * Sets the cost kind of a line, and resets the fields that depend on the cost kind. The dates that the new kind needs
 * become `today` (yyyy-MM-dd). Call it only if the user has picked another kind: otherwise their entries are lost.
 */
export function changeKind(line: LineForm, reimItem: CostKind, today: string): void {
  line.reimItem = reimItem
  const layout = layoutOf(line)
  const isStay = layout === 'stay'
  if (layout !== 'journey') line.tripDir = ''
  if (!isStay) line.invoiceTax = ''
  assign(line, {
    time: '',
    invoiceKind: isStay ? InvoiceKind.special : '',
    lineDate: isStay ? '' : today,
    startDate: isStay ? today : '',
    endDate: isStay ? today : '',
  })
}

/**
 * Parses a stored line for the form of `add-xf`. Returns `undefined` if `text` isn't valid. `text` is the line as JSON,
 * and can end with the type of the claim: `{…}|30`. The line is for local travel if this type is 30, or if the line has
 * a `wentPlace`. A missing `lineDate` becomes `today` (yyyy-MM-dd), except for a hotel stay.
 */
export function readLine(text: string, today: string): LineForm | undefined {
  const parse = (json: string) => {
    try {
      return JSON.parse(json) as Partial<PassedLine> | null
    } catch {
      return undefined
    }
  }
  const cut = text.lastIndexOf('|')
  const parsed = parse(text)
  const stored = parsed ?? parse(text.slice(0, Math.max(cut, 0)))
  if (!stored || typeof stored !== 'object') return undefined
  const line = newLine(
    today,
    !!stored.wentPlace || (!parsed && text.slice(cut + 1) === ClaimType.localTravel),
  )
  for (const field of Object.keys(line) as (keyof PassedLine & keyof TypedLine)[])
    assign(line, { [field]: stored[field] ?? line[field] })
  const isStay = layoutOf(line) === 'stay'
  const hasTime = layoutOf(line) === 'journey' && !!stored.lineDate
  return assign(line, {
    lineDate: isStay ? '' : dayOf(stored.lineDate) || today,
    time: hasTime ? timeText(readDate(stored.lineDate)) : '',
    startDate: isStay ? dayOf(line.startDate) : '',
    endDate: isStay ? dayOf(line.endDate) : '',
    invoiceKind: readCode(InvoiceKind, line.invoiceKind) ?? '',
    invoiceTax: line.invoiceKind === InvoiceKind.special ? line.invoiceTax : '',
  })
}

/** Returns the date of a line as it is sent: 2024-05-06, or 2024-05-06 08:30:00 for a journey. */
const sentDate = (line: LineForm) =>
  layoutOf(line) === 'journey' ? `${line.lineDate} ${line.time}:00` : line.lineDate

function validateStay(line: LineForm, today: string): string | undefined {
  const { invoiceKind, invoiceTax, reimAmount, startDate, endDate } = line
  const error = invoiceKind === InvoiceKind.special && validateTax(invoiceTax, reimAmount)
  if (error) return error
  if (startDate > today) return '入住日期不能晚于当前日期'
  if (endDate > today) return '离店日期不能晚于当前日期'
  if (startDate && endDate && endDate < startDate) return '离店日期不能早于入住日期'
  return line.travelCity ? undefined : '请输入酒店城市'
}

/** Returns the first validation error of a line, or `undefined` if it is valid. No date can be after `now`. */
export function validateLine(line: LineForm, now: Date): string | undefined {
  const { reimItem, reimAmount } = line
  const layout = layoutOf(line)
  const amount = readNumber(reimAmount)
  if (reimAmount === '') return '请输入金额'
  if (!checks.isFloat(amount) && !(reimItem === CostKind.flight && amount === 0))
    return '请输入正确的金额(保留小数点后面两位)'
  if (!reimItem) return '请选择费用科目'
  if (layout === 'stay') return validateStay(line, dayText(now))
  if (layout === 'journey' && !line.time) return '请选择时间'
  if (readDate(sentDate(line)) > now)
    return layout === 'plain' ? '日期不能晚于当前日期' : '时间不能晚于当前时间'
  if (layout === 'plain') return undefined
  if (layout === 'visit' && !line.wentPlace) return '请输入办事单位'
  if (layout === 'journey' && !line.tripDir) return '请选择行程'
  if (!line.startPoint) return '请输入出发地点'
  return line.endPoint ? undefined : '请输入到达地点'
}

/**
 * Returns an edited line in the format of the channel `bill`: `lineDate` includes the time of a journey, and the amount
 * and the tax of a special invoice are numbers. Call it only for lines that `validateLine` accepts.
 */
export function sentLine(line: LineForm): TypedLine {
  const { time: _time, isVisit: _isVisit, ...rest } = line
  return {
    ...rest,
    reimAmount: Number(line.reimAmount),
    lineDate: sentDate(line),
    invoiceTax: line.invoiceKind === InvoiceKind.special ? Number(line.invoiceTax) : line.invoiceTax,
  }
}
