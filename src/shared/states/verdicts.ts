// People who exceed the company's travel standard: their texts and colours.
import { isOneOf } from '../codes/code'
import { StoredVerdict, Verdict } from '../codes/travellers'
import type { TravelVerdict } from '../records/traveller'
import { backgrounds } from '../tones'

/** Whether a flight or room exceeds somebody's travel standard, as the server or a stored order says it. */
export type AnyVerdict = Verdict | StoredVerdict | undefined

interface Person {
  name: string
  overProf?: AnyVerdict
}

const isOver = (overProf: AnyVerdict) => isOneOf(overProf, StoredVerdict.over, Verdict.over)

/**
 * Returns whether somebody exceeds the travel standard and can only be booked with a reason. People who can't be booked
 * at all are never selected.
 */
export const needsReason = ({ overProf, needReason }: Pick<TravelVerdict, 'overProf' | 'needReason'>) =>
  isOver(overProf) && needReason

/** 张三、李四 */
export const namesOf = (people: Person[]): string => people.map(({ name }) => name).join('、')

/**
 * Returns the text with the names of those who exceed the travel standard, and the booker's reason: 张三超标原因为…. ""
 * if nobody does.
 */
export function overStandardText(people: Person[], reason = ''): string {
  const names = namesOf(people.filter(({ overProf }) => isOver(overProf)))
  return names && `${names}超标原因为${reason}`
}

/** Returns the background colour of a person's name: red if they exceed the travel standard. */
export const verdictBackground = (overProf: AnyVerdict): string =>
  backgrounds[isOver(overProf) ? 'beyond' : 'within']
