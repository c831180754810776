// What a claim is put together from, and the rules of its form.
import { sum } from '@/rules/amounts'
import { assign } from '@/shared/assign'
import { ClaimType } from '@/shared/codes/claims'
import { CostKind, Payer } from '@/shared/codes/lines'
import type { Refill } from '@/shared/records/claim'
import type { ChosenPicture } from '@/shared/records/invoice'
import type { PassedLine } from '@/shared/records/line'
import type { LoanOffset } from '@/shared/records/loan'
import type { UserRefRecord } from '@/shared/records/shared'
import { areOfOneDepartment, byDate, lineTexts } from '@/widgets/claims/line-texts'

export const isForTravel = (reimType: ClaimType | ''): boolean => reimType === ClaimType.travel
export const isForGuests = (reimType: ClaimType | ''): boolean => reimType === ClaimType.guests

export interface ClaimDraft {
  reimType: ClaimType | ''
  businessNature: string
  natureName: string
  customer: string
  /** as typed */
  attendNumber: string
  /** in the order in which they are shown */
  lines: PassedLine[]
  /** what the editor has saved of these records doesn't fit the claim: it shows them as they were */
  refused: PassedLine[]
  /** those who take part without being a consumer of any record */
  followers: UserRefRecord[]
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
  refused: [],
  followers: [],
  loans: [],
  remarks: '',
  pictures: [],
})

export const wrongTypeMessage = '消费记录费用类别填写有误，请检查'

/** Claims of one type are for local traffic alone. */
const fits = (reimType: ClaimType | '', { reimItem }: PassedLine) =>
  reimType !== ClaimType.localTravel || reimItem === CostKind.localTravel

const unique = <Row>(rows: readonly Row[], idOf: (row: Row) => string): Row[] =>
  rows.filter((row, place) => rows.findIndex((other) => idOf(other) === idOf(row)) === place)

const consumersOf = (lines: readonly PassedLine[]) =>
  lines.flatMap(({ retinues = [] }) => retinues.map(({ userId, userName }) => ({ userId, userName })))

type People = Pick<ClaimDraft, 'reimType' | 'lines' | 'followers'>

/** Everybody whom the claim is about: the consumers of its records, then those who were added where it asks for them. */
export const peopleOf = ({ reimType, lines, followers }: People): UserRefRecord[] =>
  unique([...consumersOf(lines), ...(isForTravel(reimType) ? followers : [])], ({ userId }) => userId)

/** Chooses who takes part besides the consumers, who come and go with their records. */
export function setCompanions(draft: ClaimDraft, people: readonly UserRefRecord[]): void {
  const consumers = new Set(consumersOf(draft.lines).map(({ userId }) => userId))
  draft.followers = people
    .filter(({ userId }) => !consumers.has(userId))
    .map(({ userId, userName }) => ({ userId, userName }))
}

/** Lays a rejected claim into the form; its loans are chosen anew. What was typed or added meanwhile stays. */
export function fillFromRejected(
  draft: ClaimDraft,
  rejected: Refill,
  pictures: readonly ChosenPicture[],
): void {
  const { reimNo, businessNature, businessNatureName, reimLines = [], retinues = [] } = rejected
  const anew: ClaimDraft = {
    reimType: rejected.reimType,
    // One that the company has dropped since has no name any more.
    businessNature: businessNatureName && businessNature,
    natureName: businessNatureName,
    customer: rejected.customer || '',
    attendNumber: String(rejected.attendNumber || ''),
    // Until this claim goes out the rejected one may still hold them.
    lines: reimLines.map((line) => ({ ...line, reimNo })),
    refused: [],
    followers: [],
    loans: [],
    remarks: draft.remarks || rejected.applyDesc || '',
    pictures: [...pictures, ...draft.pictures],
  }
  assign(draft, anew)
  setCompanions(draft, retinues)
}

/** Lays in a new set of records; false when some of them don't belong into this claim. */
export function setLines(draft: ClaimDraft, lines: readonly PassedLine[]): boolean {
  draft.refused = []
  draft.lines = unique(lines, ({ lineId }) => lineId).filter((line) => fits(draft.reimType, line))
  return lines.every((line) => fits(draft.reimType, line))
}

/** Takes over what the editor has saved of a record; undefined when the claim doesn't hold it. */
export function updateLine(draft: ClaimDraft, edited: PassedLine): boolean | undefined {
  const isEdited = ({ lineId }: PassedLine) => lineId === edited.lineId
  const held = draft.lines.find(isEdited)
  if (!held) return undefined
  // The editor doesn't know everything that the server has told.
  const line = { ...held, ...edited }
  const others = draft.refused.filter((refused) => !isEdited(refused))
  const isFit = fits(draft.reimType, line)
  draft.refused = isFit ? others : [...others, line]
  if (isFit) draft.lines = byDate(draft.lines.map((old) => (isEdited(old) ? line : old)))
  return isFit
}

/** All that the form shows of its records, and what its sums and allowances follow from. */
export const claimSnapshot = (lines: readonly PassedLine[], texts: Parameters<typeof lineTexts>[1]): string =>
  JSON.stringify([
    areOfOneDepartment(lines),
    ...lines.map((line) => [
      line.lineId,
      Number(line.reimAmount),
      line.lineType,
      line.reimItem,
      lineTexts(line, texts),
      consumersOf([line]).map(({ userId }) => userId),
    ]),
  ])

/** Drops records. Whoever was added stays, unless he was a consumer of the last one. */
export function dropLines(draft: ClaimDraft, lineIds: readonly string[]): void {
  const isGone = ({ lineId }: PassedLine) => lineIds.includes(lineId)
  const gone = draft.lines.filter(isGone)
  if (!gone.length) return
  draft.lines = draft.lines.filter((line) => !isGone(line))
  draft.refused = draft.refused.filter((line) => !isGone(line))
  const consumers = new Set(consumersOf(gone).map(({ userId }) => userId))
  if (!draft.lines.length) draft.followers = draft.followers.filter(({ userId }) => !consumers.has(userId))
}

/** Another type begins without records, unless the claim was begun with them: then those that fit stay. */
export function changeType(draft: ClaimDraft, reimType: ClaimType, keepsLines: boolean): void {
  const saved = draft.lines.map((line) => draft.refused.find(({ lineId }) => lineId === line.lineId) ?? line)
  draft.reimType = reimType
  setLines(draft, keepsLines ? saved : [])
}

const paidBy = (lines: readonly PassedLine[], isOwn: boolean) =>
  sum(
    ...lines
      .filter(({ lineType }) => (lineType === Payer.person) === isOwn)
      .map(({ reimAmount }) => reimAmount),
  )

export const paidByPerson = (lines: readonly PassedLine[]): number => paidBy(lines, true)
export const paidByCompany = (lines: readonly PassedLine[]): number => paidBy(lines, false)

/** What is left to claim after the loans. */
export const claimedOf = ({ lines, loans }: Pick<ClaimDraft, 'lines' | 'loans'>, allowance: number): number =>
  Math.max(0, sum(paidByPerson(lines), allowance, ...loans.map(({ loanAmount }) => -Number(loanAmount))))

function validateGuests({ customer, attendNumber }: ClaimDraft): string | undefined {
  if (!customer.trim()) return '请输入相关公司名称或团队名称'
  const count = Number(attendNumber)
  if (!count) return '请输入招待人数'
  if (!Number.isInteger(count) || count < 1) return '请输入正确的参与人数(不能小于1)'
  return count > 999 ? '参与人数不能大于999' : undefined
}

/** The first thing that is missing or wrong, in the words of the form. */
export function validateClaim(draft: ClaimDraft): string | undefined {
  const { lines, refused, reimType, businessNature } = draft
  if (!lines.length) return '请添加消费明细'
  if (!reimType) return '请选择报销类型'
  if (!businessNature) return '请选择报销性质'
  const error = isForGuests(reimType) ? validateGuests(draft) : undefined
  if (error) return error
  if (refused.length || !lines.every((line) => fits(reimType, line))) return wrongTypeMessage
  return areOfOneDepartment(lines) ? undefined : '消费记录存在不相同的费用部门，请检查'
}
