import { isOneOf } from '../codes/code'
import { StoredVerdict, Verdict } from '../codes/travellers'
import type { TravelVerdict } from '../records/traveller'
import { backgrounds } from '../tones'

/** A verdict of the travel standard, or none. */
export type Judged = Verdict | StoredVerdict | undefined

interface Person {
  name: string
  overProf?: Judged
}

const isOver = (overProf: Judged) => isOneOf(overProf, StoredVerdict.over, Verdict.over)

/** Somebody over the standard who may give a reason; who may not is never picked. */
export const needsReason = ({ overProf, needReason }: Pick<TravelVerdict, 'overProf' | 'needReason'>) =>
  isOver(overProf) && needReason

export const namesOf = (people: Person[]): string => people.map(({ name }) => name).join('、')

/** Who of an order's people is over the travel standard, and the reason that was given for it; nothing when nobody is. */
export function overStandard(people: Person[], reason = ''): string {
  const names = namesOf(people.filter(({ overProf }) => isOver(overProf)))
  return names && `${names}超标原因为${reason}`
}

/** The ground on which somebody stands: red when he is over the travel standard. */
export const standardColour = (overProf: Judged): string =>
  backgrounds[isOver(overProf) ? 'beyond' : 'within']
