// The form of the editor `add-xf` for one line of a claim: its rows for each cost kind, and its validation.
import { validateTax } from '@/rules/claims/invoice-tax'
import { assign } from '@/shared/assign'
import { checks } from '@/shared/business/validators'
import { ClaimType } from '@/shared/codes/claims'
import { isOneOf, readCode } from '@/shared/codes/code'
import { InvoiceKind } from '@/shared/codes/invoices'
import { CostKind, journeyKinds } from '@/shared/codes/lines'
import type { TripDirection } from '@/shared/codes/trips'
import type { PassedLine } from '@/shared/records/line'
import { dayOf, dayText, readDate, timeText } from '@/shared/utils/dates'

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
interface TypedLine extends Texts {
  reimItem: CostKind | ''
  tripDir: TripDirection | ''
  invoiceKind: InvoiceKind | ''
  /** the amount: a text in the form, a number in the line that is sent */
  reimAmount: string | number
  /**
   * the tax of a special invoice, as a text in the form and as a number in the line that is sent; "" for other invoices
   */
  invoiceTax: string | number
}

/** A line as the form of `add-xf` shows it. Its time isn't a part of `lineDate`, but has a row of its own. */
interface LineForm extends TypedLine {
  time: string
  /** whether the line is for local travel: its cost kind can't be changed then */
  isVisit: boolean
}

type Layout = 'visit' | 'journey' | 'stay' | 'plain'

/**
 * Returns the layout of the form for a line, which decides what rows are shown: 'visit' if `isVisit` is set, otherwise
 * 'journey' for flights, trains, coaches and cars, 'stay' for hotels, and 'plain' for all other cost kinds and for "".
 */
export function layoutOf({ isVisit, reimItem }: Pick<LineForm, 'isVisit' | 'reimItem'>): Layout {
  if (isVisit) return 'visit'
  if (isOneOf(reimItem, ...journeyKinds, CostKind.car)) return 'journey'
  return reimItem === CostKind.stay ? 'stay' : 'plain'
}

/**
 * Returns a new line for the form of `add-xf`. It is empty apart from its date, which is `today` (yyyy-MM-dd). Set
 * `isVisit` if the claim is for local travel: the cost kind is then local travel too, and the user can't change it.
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
 * Changes the cost kind of a line. Resets its dates to `today` (yyyy-MM-dd), its time and its kind of invoice. Clears
 * the direction and the tax if the new kind has none. The amount and the other texts that the user has typed stay.
 * Don't call it with the present kind, because it resets the dates even then.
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
 * Returns the stored line that the user edits, in the format of the form. `text` is the line as JSON. It may end with
 * "|" and the type of the claim: `{…}|30`. Returns `undefined` if `text` can't be read.
 *
 * A missing date becomes `today` (yyyy-MM-dd), but the `lineDate` of a hotel stay is always "". `isVisit` is set if the
 * line has a `wentPlace`, or if the claim is for local travel.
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

/**
 * Returns the first validation error of a line, or `undefined`. Every line needs a cost kind and an amount, which can
 * be 0 only for a flight. No date can be after `now`. Journeys also need a time, a direction and two places, hotel
 * stays a city, and local travel the visited organisation and two places if `isVisit` is set.
 */
export function validateLine(line: LineForm, now: Date): string | undefined {
  const { reimItem, reimAmount } = line
  const layout = layoutOf(line)
  const amount = Number(reimAmount)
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
 * Returns a line as `add-xf` posts it on the channel `bill`: amounts are numbers, and the time of a journey is a part
 * of its date. Validate the line first.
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
