// The content of the claim form, and the rules for changing and validating it.
import { sum } from '#domain/amounts'
import { assign } from '#domain/assign'
import { ClaimType } from '#domain/codes/claims'
import { CostKind, Payer } from '#domain/codes/lines'
import type { RejectedClaim } from '#domain/records/claim'
import type { PassedLine } from '#domain/records/line'
import type { UserRefRecord } from '#domain/records/shared'
import { readNumber } from '#domain/typed-texts'
import type { LoanOffset } from '@/between-pages/claims'
import type { ChosenPicture } from '@/between-pages/invoices'
import { areOfOneDepartment, byDate, lineTexts } from '@/widgets/claims/line-texts'

export const isForTravel = (reimType: ClaimType | ''): boolean => reimType === ClaimType.travel
export const isForGuests = (reimType: ClaimType | ''): boolean => reimType === ClaimType.guests

export interface ClaimDraft {
  reimType: ClaimType | ''
  /** the id of the claim's nature (报销性质) */
  businessNature: string
  natureName: string
  /** the company or team that was entertained; only for claims of the type `guests` */
  customer: string
  /** the number of guests, as typed; only for claims of the type `guests` */
  attendNumber: string
  /** the consumption records of the claim, in the order in which the form shows them */
  lines: PassedLine[]
  /** the new versions of edited records that no longer fit the claim's type; `lines` keeps their old versions */
  wrongTypeLines: PassedLine[]
  /** the people whom the user has added to the trip; some of them may also be consumers of the records */
  companions: UserRefRecord[]
  loans: LoanOffset[]
  remarks: string
  pictures: ChosenPicture[]
}

export const newDraft = (): ClaimDraft => ({
  reimType: '',
  businessNature: '',
  natureName: '',
  customer: '',
  attendNumber: '',
  lines: [],
  wrongTypeLines: [],
  companions: [],
  loans: [],
  remarks: '',
  pictures: [],
})

export const wrongTypeMessage = '消费记录费用类别填写有误，请检查'

const fits = (reimType: ClaimType | '', { reimItem }: PassedLine) =>
  reimType !== ClaimType.localTravel || reimItem === CostKind.localTravel

const unique = <Row>(rows: readonly Row[], idOf: (row: Row) => string): Row[] =>
  rows.filter((row, index) => rows.findIndex((other) => idOf(other) === idOf(row)) === index)

const consumersOf = (lines: readonly PassedLine[]) =>
  lines.flatMap(({ retinues = [] }) => retinues.map(({ userId, userName }) => ({ userId, userName })))

/**
 * Returns the people of a claim without duplicates: the consumers of its records, followed by the added companions if
 * it is a travel claim.
 */
export const peopleOf = ({ reimType, lines, companions }: ClaimDraft): UserRefRecord[] =>
  unique([...consumersOf(lines), ...(isForTravel(reimType) ? companions : [])], ({ userId }) => userId)

/**
 * Replaces the added companions of the claim by `people`. Consumers of its records are neither added nor removed: the
 * user can't remove them in the form.
 */
export function setCompanions(draft: ClaimDraft, people: readonly UserRefRecord[]): void {
  const consumers = new Set(consumersOf(draft.lines).map(({ userId }) => userId))
  const isConsumer = ({ userId }: UserRefRecord) => consumers.has(userId)
  const added = people.filter((person) => !isConsumer(person))
  draft.companions = [
    ...draft.companions.filter(isConsumer),
    ...added.map(({ userId, userName }) => ({ userId, userName })),
  ]
}

/**
 * Fills the form with a rejected claim and its `pictures`, so that the user can resubmit the claim. Keeps a remark and
 * pictures that the user has already added. The user has to choose the loans again, and also the nature (报销性质) if the
 * company has removed it.
 */
export function fillFromRejected(
  draft: ClaimDraft,
  rejected: RejectedClaim,
  pictures: readonly ChosenPicture[],
): void {
  const { reimNo, businessNature, businessNatureName, reimLines = [], retinues = [] } = rejected
  const filled: ClaimDraft = {
    reimType: rejected.reimType,
    // The name is missing if the company has removed this nature.
    businessNature: businessNatureName && businessNature,
    natureName: businessNatureName,
    customer: rejected.customer || '',
    attendNumber: String(rejected.attendNumber || ''),
    // Some servers don't list the records of a rejected claim among the user's records. With the claim's number,
    // `useSelection` can load them from the claim.
    lines: reimLines.map((line) => ({ ...line, reimNo })),
    wrongTypeLines: [],
    companions: [],
    loans: [],
    remarks: draft.remarks || rejected.applyDesc || '',
    pictures: [...pictures, ...draft.pictures],
  }
  assign(draft, filled)
  setCompanions(draft, retinues)
}

/**
 * Replaces the records of the claim by `lines`, without duplicates. Leaves out records that don't fit the claim's type,
 * and returns false if there are any: the caller then shows `wrongTypeMessage`.
 */
export function setLines(draft: ClaimDraft, lines: readonly PassedLine[]): boolean {
  draft.wrongTypeLines = []
  draft.lines = unique(lines, ({ lineId }) => lineId).filter((line) => fits(draft.reimType, line))
  return lines.every((line) => fits(draft.reimType, line))
}

/**
 * Replaces a record of the claim by its edited version. Returns undefined if the claim doesn't contain the record.
 * Returns false if the edited version doesn't fit the claim's type: show `wrongTypeMessage`. The form then keeps the
 * earlier version, and can't be submitted until the user corrects or removes the record, or changes the claim's type.
 */
export function updateLine(draft: ClaimDraft, edited: PassedLine): boolean | undefined {
  const isEdited = ({ lineId }: PassedLine) => lineId === edited.lineId
  const current = draft.lines.find(isEdited)
  if (!current) return undefined
  // `edited` lacks the fields that only the server sets: take them from `current`.
  const line = { ...current, ...edited }
  const others = draft.wrongTypeLines.filter((other) => !isEdited(other))
  const isFit = fits(draft.reimType, line)
  draft.wrongTypeLines = isFit ? others : [...others, line]
  if (isFit) draft.lines = byDate(draft.lines.map((old) => (isEdited(old) ? line : old)))
  return isFit
}

/**
 * Returns a record of the claim as it was saved last. `lines` has an earlier version if the saved one doesn't fit the
 * claim's type.
 */
export const savedVersion = ({ wrongTypeLines }: ClaimDraft, line: PassedLine): PassedLine =>
  wrongTypeLines.find(({ lineId }) => lineId === line.lineId) ?? line

/**
 * Returns a text with which two versions of a claim's records can be compared. It contains the data that the form
 * shows, and the data from which the claim's totals and allowances are calculated.
 */
export const claimSnapshot = (lines: readonly PassedLine[]): string =>
  JSON.stringify([
    areOfOneDepartment(lines),
    ...lines.map((line) => [
      line.lineId,
      Number(line.reimAmount),
      line.lineType,
      line.reimItem,
      lineTexts(line),
      consumersOf([line]).map(({ userId }) => userId),
    ]),
  ])

/** Removes the records with these ids from the claim, and ignores ids of other records. */
export function dropLines(draft: ClaimDraft, lineIds: readonly string[]): void {
  const isGone = ({ lineId }: PassedLine) => lineIds.includes(lineId)
  // A new array would load the travel allowance again.
  if (!draft.lines.some(isGone)) return
  draft.lines = draft.lines.filter((line) => !isGone(line))
  draft.wrongTypeLines = draft.wrongTypeLines.filter((line) => !isGone(line))
}

/**
 * Changes the claim's type, and removes all records from the claim, or with `keepLines` only those that don't fit the
 * new type.
 */
export function changeType(draft: ClaimDraft, reimType: ClaimType, keepLines: boolean): void {
  // Edited versions that didn't fit the old type may fit the new one.
  const saved = draft.lines.map((line) => savedVersion(draft, line))
  draft.reimType = reimType
  setLines(draft, keepLines ? saved : [])
}

const paidBy = (lines: readonly PassedLine[], isOwn: boolean) =>
  sum(
    ...lines
      .filter(({ lineType }) => (lineType === Payer.person) === isOwn)
      .map(({ reimAmount }) => reimAmount),
  )

/** Returns the total of the records that the employee has paid. */
export const paidByPerson = (lines: readonly PassedLine[]): number => paidBy(lines, true)
/** Returns the total of the records that the company has paid. */
export const paidByCompany = (lines: readonly PassedLine[]): number => paidBy(lines, false)

/**
 * Returns the amount that the claim pays out: the records that the employee has paid, plus the allowance, minus the
 * loans that the claim offsets, but at least 0.
 */
export const payoutAmount = (
  { lines, loans }: Pick<ClaimDraft, 'lines' | 'loans'>,
  allowance: number,
): number =>
  Math.max(0, sum(paidByPerson(lines), allowance, ...loans.map(({ loanAmount }) => -Number(loanAmount))))

function validateGuests({ customer, attendNumber }: ClaimDraft): string | undefined {
  if (!customer.trim()) return '请输入相关公司名称或团队名称'
  const count = readNumber(attendNumber)
  if (!count) return '请输入招待人数'
  if (!Number.isInteger(count) || count < 1) return '请输入正确的参与人数(不能小于1)'
  return count > 999 ? '参与人数不能大于999' : undefined
}

/** Returns the first validation error of the claim form. */
export function validateClaim(draft: ClaimDraft): string | undefined {
  const { lines, wrongTypeLines, reimType, businessNature } = draft
  if (!lines.length) return '请添加消费明细'
  if (!reimType) return '请选择报销类型'
  if (!businessNature) return '请选择报销性质'
  const error = isForGuests(reimType) ? validateGuests(draft) : undefined
  if (error) return error
  if (wrongTypeLines.length || !lines.every((line) => fits(reimType, line))) return wrongTypeMessage
  return areOfOneDepartment(lines) ? undefined : '消费记录存在不相同的费用部门，请检查'
}
