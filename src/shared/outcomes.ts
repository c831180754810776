// What an answer says. Whoever asks the server finds out here: a code alone doesn't tell.
import { answered } from './codes/answers'
import { isOneOf } from './codes/code'
import type { Paged, ResponseRecord } from './records/response'

/**
 * - `told`: with what was asked for.
 * - `nothing`: there is none. What was sent has been done, if the code is "200".
 * - `refused`: the server won't.
 * - `unknown`: no answer, none that says anything, or a server that has failed for the moment, whatever its words. Only
 *   this is worth asking again.
 */
export type Outcome = 'told' | 'nothing' | 'refused' | 'unknown'

export function outcomeOf({ retCode, retMsg, data }: ResponseRecord): Outcome {
  if (retCode === answered.yes) return data === undefined ? 'nothing' : 'told'
  if (retCode === answered.notFound) return 'nothing'
  if (retCode === answered.failed) return 'unknown'
  return retMsg || isOneOf(retCode, answered.no, answered.inDoubt, answered.signedOut) ? 'refused' : 'unknown'
}

/** The server has said what there is, be it nothing. */
export const isAnswered = (answer: ResponseRecord): boolean =>
  outcomeOf(answer) === 'told' || outcomeOf(answer) === 'nothing'

type Asked<Data> = Promise<ResponseRecord<Data>>

/** What the server has: `none` where there is nothing, undefined where it won't tell or nobody knows. */
export async function found<Data, None>(asked: Asked<Data>, none: None): Promise<Data | None | undefined> {
  const answer = await asked
  const outcome = outcomeOf(answer)
  return outcome === 'told' ? answer.data : outcome === 'nothing' ? none : undefined
}

/** The same for a question that only helps, without which its page goes on: `none` also where the server won't tell. */
export async function help<Data, None>(asked: Asked<Data>, none: None): Promise<Data | None | undefined> {
  const answer = await asked
  return outcomeOf(answer) === 'refused' ? none : found(asked, none)
}

/** The rows of a list that an answer holds. */
export async function listIn<Data, Row>(
  asked: Asked<Data>,
  read: (data: Data) => Row[] | undefined,
): Promise<Row[] | undefined> {
  const data = await found(asked, null)
  return data === null ? [] : data && (read(data) ?? [])
}
export const rowsOf = <Row>(asked: Asked<Paged<Row>>) => listIn(asked, ({ items }) => items)
