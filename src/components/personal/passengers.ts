// How people who can be booked are shown and recorded, by the travel standard's verdict on them.
import type { PassengerRecord } from '@/shared'
import { documentsOf } from '@/shared/business/documents'
import { Verdict } from '@/shared/codes/travellers'
import type { BookablePerson, TravelVerdict } from '@/shared/records/traveller'
import { backgrounds } from '@/shared/tones'
import { letterGroups, letterOf } from '@/widgets/people/letter-groups'
import type { Mark } from '@/widgets/people/mark'

/**
 * Returns the travel standard's verdict: `within` it, over it but allowed with a `reason`, or `refused`. Undefined if the
 * verdict is unknown.
 */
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

/** Returns the mark at the end of a person's row. For a person who can't be chosen it is a small warning. */
export function markOf(person: TravelVerdict, isChosen: boolean): Mark {
  const verdict = verdictOn(person)
  const selected = verdict && marks[verdict][isChosen ? 1 : 0]
  const isWarning = verdict === 'refused' && !isChosen
  return isWarning
    ? { selected, selectedsrcwidth: 28, selectedsrcheight: 28, srcmarginright: 61 }
    : { selected }
}

/**
 * Returns the index of the document with which a person was chosen, 0 if it isn't found. Documents without a number are
 * distinguished by their type.
 */
export function chosenDocument(
  person: BookablePerson,
  { identityNo, identityType }: Pick<PassengerRecord, 'identityNo'> & Partial<PassengerRecord>,
): 0 | 1 {
  const isChosen = ({ number, type }: ReturnType<typeof documentsOf>[number]) =>
    number === identityNo && type === (identityType ?? type)
  return documentsOf(person).findIndex(isChosen) === 1 ? 1 : 0
}

const noDocument = { number: '', type: '' } as const

/**
 * Returns the document that a booking contains: the chosen one. If the server doesn't send its number, a flight is booked
 * with the main document. Hotel guests need no number (`isGuest`).
 */
export function identityOf(
  person: BookablePerson,
  document: 0 | 1,
  isGuest = false,
): Pick<PassengerRecord, 'identityNo' | 'identityType'> {
  const [main = noDocument, ...others] = documentsOf(person)
  const chosen = (document && others[0]) || main
  const { number, type } = chosen.number || !person.idCard || isGuest ? chosen : main
  return { identityNo: number, identityType: type }
}

/** Returns the record of a passenger or hotel guest who was chosen with this document: 0 is the main one. */
export function passengerOf(person: BookablePerson, document: 0 | 1, isGuest = false): PassengerRecord {
  const { userId, userName, birthday, sex, mobile } = person
  const { overProf, needReason, overProfMsg } = person
  return {
    name: userName,
    ...identityOf(person, document, isGuest),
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

/** Groups people by their letter. The groups are in the order in which their letters first occur. */
export const peopleByLetter = (people: BookablePerson[]): BookablePerson[] =>
  letterGroups(people, letterOf).flatMap(({ items }) => items)
