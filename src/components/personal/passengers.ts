// How people who can be booked are shown and recorded, by the travel standard's verdict on them.
import type { PassengerRecord } from '@/shared'
import { documentsOf } from '@/shared/business/documents'
import { Verdict } from '@/shared/codes/travellers'
import type { BookablePerson, TravelVerdict } from '@/shared/records/traveller'
import { backgrounds } from '@/shared/tones'
import { letterGroups, letterOf } from '@/widgets/people/letter-groups'
import type { Mark } from '@/widgets/people/mark'

/**
 * Returns whether the travel standard allows a person to be booked: `within` the standard, only with a `reason`, or
 * `refused`. Undefined if the server hasn't sent a verdict.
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

/**
 * Returns the picture at the end of a person's row: a check mark, or a small warning for a person who can't be chosen.
 * There is none without a verdict.
 */
export function markOf(person: TravelVerdict, isChosen: boolean): Mark {
  const verdict = verdictOn(person)
  const selected = verdict && marks[verdict][isChosen ? 1 : 0]
  const isWarning = verdict === 'refused' && !isChosen
  return isWarning
    ? { selected, selectedsrcwidth: 28, selectedsrcheight: 28, srcmarginright: 61 }
    : { selected }
}

/**
 * Returns the document with which a stored passenger was chosen: 1 for the person's second one, otherwise 0 for the
 * main one. Compares the numbers and, if the passenger has it, the type: some documents have no number.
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
 * Returns number and type of the document with which a person is booked: the chosen one (0 is the main one). If the
 * server doesn't send its number, the main one replaces it. Hotel guests (`isGuest`) and people without a main document
 * keep the chosen one, since a guest can be booked without a number.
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

/** Returns a person as a passenger or hotel guest, booked with the chosen document: 0 is the main one. */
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

/** Returns the people with those of one letter together. The letters are in the order in which they first occur. */
export const peopleByLetter = (people: BookablePerson[]): BookablePerson[] =>
  letterGroups(people, letterOf).flatMap(({ items }) => items)
