// What an answer says. Whoever asks the server finds out here: a code alone doesn't tell.
import { isOneOf } from './codes/code'
import { RetCode } from './codes/ret-code'
import type { Paged, ResponseRecord } from './records/response'

/**
 * - `data`: with what was asked for.
 * - `empty`: there is none. What was sent has been done, if the code is "200".
 * - `refused`: the server won't.
 * - `unknown`: no answer, none that says anything, or a server that has failed for the moment, whatever its words. Only
 *   this is worth asking again.
 */
export type Outcome = 'data' | 'empty' | 'refused' | 'unknown'

export function outcomeOf({ retCode, retMsg, data }: ResponseRecord): Outcome {
  if (retCode === RetCode.ok) return data === undefined ? 'empty' : 'data'
  if (retCode === RetCode.notFound) return 'empty'
  if (retCode === RetCode.failed) return 'unknown'
  return retMsg || isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.signedOut)
    ? 'refused'
    : 'unknown'
}

/** The server has said what there is, be it nothing. */
export const isSuccess = (answer: ResponseRecord): boolean =>
  outcomeOf(answer) === 'data' || outcomeOf(answer) === 'empty'

type Asked<Data> = Promise<ResponseRecord<Data>>

/** What the server has: `none` where there is nothing, undefined where it won't tell or nobody knows. */
export async function dataOrEmpty<Data, None>(
  asked: Asked<Data>,
  none: None,
): Promise<Data | None | undefined> {
  const answer = await asked
  const outcome = outcomeOf(answer)
  return outcome === 'data' ? answer.data : outcome === 'empty' ? none : undefined
}

/** The same for a question that only helps, without which its page goes on: `none` also where the server won't tell. */
export async function optionalData<Data, None>(
  asked: Asked<Data>,
  none: None,
): Promise<Data | None | undefined> {
  const answer = await asked
  return outcomeOf(answer) === 'refused' ? none : dataOrEmpty(asked, none)
}

/** The rows of a list that an answer holds. */
export async function listIn<Data, Row>(
  asked: Asked<Data>,
  read: (data: Data) => Row[] | undefined,
): Promise<Row[] | undefined> {
  const data = await dataOrEmpty(asked, null)
  return data === null ? [] : data && (read(data) ?? [])
}
export const rowsOf = <Row>(asked: Asked<Paged<Row>>) => listIn(asked, ({ items }) => items)
