// Who exceeds the company's travel standard: texts, and the role of the background.
import { isOneOf } from '../codes/code'
import { StoredVerdict, Verdict } from '../codes/travellers'
import type { TravelVerdict } from '../records/traveller'

/** Whether a booking exceeds the travel standard. Orders have a `StoredVerdict`; `undefined` means unknown. */
export type AnyVerdict = Verdict | StoredVerdict | undefined

interface Person {
  name: string
  overProf?: AnyVerdict
}

const isOver = (overProf: AnyVerdict) => isOneOf(overProf, StoredVerdict.over, Verdict.over)

/** Returns whether a booking exceeds the person's travel standard, but is allowed with a reason. */
export const needsReason = ({ overProf, needReason }: Pick<TravelVerdict, 'overProf' | 'needReason'>) =>
  isOver(overProf) && needReason

/** Returns the names of people in one text: 张三、李四 */
export const namesOf = (people: Person[]): string => people.map(({ name }) => name).join('、')

/**
 * Returns a text with the people who exceed the travel standard and the booker's reason: 张三、李四超标原因为会议酒店.
 * Returns "" if nobody exceeds the standard. If `reason` is "", the text ends with 原因为.
 *
 * `people` are all people of the booking, also those within the standard.
 */
export function overStandardText(people: Person[], reason: string): string {
  const names = namesOf(people.filter(({ overProf }) => isOver(overProf)))
  return names && `${names}超标原因为${reason}`
}

/** Returns the role of the background behind a person's name: it shows who exceeds the travel standard. */
export const verdictTone = (overProf: AnyVerdict) => (isOver(overProf) ? 'beyond' : 'within')
