// How people who can be booked are shown and recorded, by the travel standard's verdict on them.
import type { PassengerRecord } from '@/shared'
import { documentsOf } from '@/shared/business/documents'
import { Verdict } from '@/shared/codes/travellers'
import type { BookablePerson, TravelVerdict } from '@/shared/records/traveller'
import { backgrounds } from '@/shared/tones'
import { letterGroups, letterOf } from '@/widgets/people/letter-groups'
import type { Mark } from '@/widgets/people/mark'

/** Within the standard, over it with a reason, or refused; none of them for a verdict that isn't known. */
export function verdictOn({
  overProf,
  needReason,
}: TravelVerdict): 'within' | 'reason' | 'refused' | undefined {
  if (overProf === Verdict.within) return 'within'
  if (overProf === Verdict.over) return needReason ? 'reason' : 'refused'
  return undefined
}

const marks = {
  within: ['assets:check_normal.png', 'assets:item_checked.png'],
  reason: ['assets:linkman_over_unchecked.png', 'assets:linkman_over_checked.png'],
  refused: ['assets:linkman_over_prof.png', 'assets:linkman_over_prof.png'],
}

/** The mark at the end of a person's row; the warning beside somebody who can't be chosen is a small one. */
export function markOf(person: TravelVerdict, isChosen: boolean): Mark {
  const verdict = verdictOn(person)
  const selected = verdict && marks[verdict][isChosen ? 1 : 0]
  const isWarning = verdict === 'refused' && !isChosen
  return isWarning
    ? { selected, selectedsrcwidth: 28, selectedsrcheight: 28, srcmarginright: 61 }
    : { selected }
}

/** Which of a person's documents a booking was chosen with. Where none has a number, its type tells, if it is known. */
export function chosenDocument(
  person: BookablePerson,
  { identityNo, identityType }: Pick<PassengerRecord, 'identityNo'> & Partial<PassengerRecord>,
): 0 | 1 {
  const isChosen = ({ number, type }: ReturnType<typeof documentsOf>[number]) =>
    number === identityNo && type === (identityType ?? type)
  return documentsOf(person).findIndex(isChosen) === 1 ? 1 : 0
}

const nothing = { number: '', type: '' } as const

/**
 * What a booking names: the document that was chosen, or the main one where the server keeps the other's number. Who has
 * no main one can only be a guest, and needs none.
 */
export function identityOf(
  person: BookablePerson,
  document: 0 | 1,
): Pick<PassengerRecord, 'identityNo' | 'identityType'> {
  const [main = nothing, ...others] = documentsOf(person)
  const chosen = (document && others[0]) || main
  const { number, type } = chosen.number || !person.idCard ? chosen : main
  return { identityNo: number, identityType: type }
}

export function passengerOf(person: BookablePerson, document: 0 | 1): PassengerRecord {
  const { userId, userName, birthday, sex, mobile } = person
  const { overProf, needReason, overProfMsg } = person
  return {
    name: userName,
    ...identityOf(person, document),
    userId,
    birthday,
    sex,
    phone: mobile,
    overProf,
    needReason,
    overProfMsg,
    recentCheckedBg: backgrounds[verdictOn(person) === 'reason' ? 'beyond' : 'within'],
  }
}

/** People of one letter stand together, each letter where it came first. */
export const peopleByLetter = (people: BookablePerson[]): BookablePerson[] =>
  letterGroups(people, letterOf).flatMap(({ items }) => items)
