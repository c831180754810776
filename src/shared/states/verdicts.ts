// Texts and colours that show who exceeds the company's travel standard.
import { isOneOf } from '../codes/code'
import { StoredVerdict, Verdict } from '../codes/travellers'
import type { TravelVerdict } from '../records/traveller'
import { backgrounds } from '../tones'

/** Whether a booking exceeds a person's travel standard: a text in stored orders, otherwise a number. */
export type AnyVerdict = Verdict | StoredVerdict | undefined

interface Person {
  name: string
  overProf?: AnyVerdict
}

const isOver = (overProf: AnyVerdict) => isOneOf(overProf, StoredVerdict.over, Verdict.over)

/**
 * Returns whether the booker has to give a reason for booking this person: true if the person exceeds the travel
 * standard, but can be booked with a reason. False if they are within the standard, or can't be booked at all.
 */
export const needsReason = ({ overProf, needReason }: Pick<TravelVerdict, 'overProf' | 'needReason'>) =>
  isOver(overProf) && needReason

/** Returns the names of people in one text: 张三、李四 */
export const namesOf = (people: Person[]): string => people.map(({ name }) => name).join('、')

/**
 * Returns a text that says who exceeds the travel standard, and the reason that the booker has given:
 * 张三、李四超标原因为会议酒店. `people` are all people of the booking: the text leaves out those within the standard.
 * Returns "" if nobody exceeds it. If `reason` is "", the text ends with 原因为.
 */
export function overStandardText(people: Person[], reason: string): string {
  const names = namesOf(people.filter(({ overProf }) => isOver(overProf)))
  return names && `${names}超标原因为${reason}`
}

/** Returns the background colour for a person's name: red if they exceed the travel standard, otherwise blue. */
export const verdictBackground = (overProf: AnyVerdict): string =>
  backgrounds[isOver(overProf) ? 'beyond' : 'within']
