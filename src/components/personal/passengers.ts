// Functions for the pickers of passengers and hotel guests.
import { Verdict } from '#domain/codes/travellers'
import type { PassengerRecord } from '#domain/records/shared'
import type { BookablePerson, TravelVerdict } from '#domain/records/traveller'
import { documentsOf } from '@/shared/business/documents'
import { backgrounds } from '@/shared/tones'
import { letterGroups, letterOf } from '@/widgets/people/letter-groups'
import type { Mark } from '@/widgets/people/mark'

/**
 * Returns the verdict of the travel standard on booking a person. A booking that exceeds the standard is "refused", or
 * allowed if the user gives a reason: "withReason". Returns undefined if the server hasn't sent a verdict.
 */
export function verdictOn({
  overProf,
  needReason,
}: TravelVerdict): 'within' | 'withReason' | 'refused' | undefined {
  if (overProf === Verdict.within) return 'within'
  if (overProf === Verdict.over) return needReason ? 'withReason' : 'refused'
  return undefined
}

const marks = {
  within: ['assets:check_normal.png', 'assets:item_checked.png'],
  withReason: ['assets:linkman_over_unchecked.png', 'assets:linkman_over_checked.png'],
  refused: ['assets:linkman_over_prof.png', 'assets:linkman_over_prof.png'],
}

/**
 * Returns the picture at the end of a person's row: a blue tick if the person is chosen, an empty grey circle if not.
 * Both are red if the booking needs a reason. A person whom the travel standard refuses has a warning. There is no
 * picture if the server hasn't sent a verdict.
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
 * Returns which of a person's identity documents a passenger record contains: 0 for the main document, 1 for the second
 * one. Returns 0 if the record has neither.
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
 * Returns the number and the type of the identity document with which a person is booked. Both are "" if the person has
 * no document. `document` is the user's choice: 0 for the main document, 1 for the second one.
 *
 * The main document replaces a second one that is missing. For a flight, a main document with a number (`idCard`) also
 * replaces a second one without a number. Hotels don't need a number: pass `isGuest` for a hotel guest.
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

/**
 * Returns the record with which a person is booked as a passenger or, with `isGuest`, as a hotel guest. For `document`,
 * see `identityOf`.
 */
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
    recentCheckedBg: backgrounds[verdictOn(person) === 'withReason' ? 'beyond' : 'within'],
  }
}

/** Returns the people grouped by `firstLetter`, but not sorted: the letters B, A, B become B, B, A. */
export const peopleByLetter = (people: BookablePerson[]): BookablePerson[] =>
  letterGroups(people, letterOf).flatMap(({ items }) => items)
