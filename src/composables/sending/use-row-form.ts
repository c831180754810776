import type { ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /**
   * Loads the rows that show whether a form was saved: the row with this `key`, or the newest rows if `key` is "".
   * Other rows may be among them. Resolves to undefined if it stays unknown whether the form was saved, for example
   * because loading has failed.
   */
  rows: (form: Form, key: string) => Promise<readonly Row[] | undefined>
  /** Returns the key of a row. It must not be "". */
  key: (row: Row) => string
  /** Returns whether a row has the form's content. By default all fields of the form are compared. */
  matches?: (row: Row, form: Form) => boolean
  /** Sends the request that changes the row with this `key`, or that adds a row if `key` is "". */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /**
   * Set this if the server adds a second row when it receives the same form twice. After a lost response, `decide` then
   * runs even if the user submits the same form again. By default the same form is sent again without asking.
   */
  mayDuplicate?: true
  /**
   * Decides whether to add a row although the server may already have it from an earlier try. `earlier` is the form of
   * that try. `isSame` is true if the user hasn't edited the form since: `decide` then runs only with `mayDuplicate`.
   * Returns
   * - "another": the form is sent, and adds another row.
   * - "saved": nothing is sent, and the caller of `save` shows a success. The earlier row is enough.
   * - "cancelled": nothing is sent, because the user cancelled.
   * - undefined: nothing is sent, and the user reads `unknownOutcome`. Without `decide`, this is what happens.
   */
  decide?: (earlier: Form, isSame: boolean) => Promise<'another' | 'saved' | 'cancelled' | undefined>
  /** the text that the user reads while they wait, by default 正在保存中，请稍候 */
  msg?: string
  /** the message if the client can't find out whether the row was saved */
  unknownOutcome: string
  /** reloads what the page shows, after a refusal, a failure or an unknown outcome */
  reload?: () => unknown
}

/** Returns whether all fields of a form have the same values in a row. Spaces around the values are ignored. */
export const matchesAll = (row: object, form: object): boolean =>
  Object.entries(form).every(
    ([name, value]) => String(row[name as keyof typeof row] ?? '').trim() === String(value).trim(),
  )

/**
 * Returns a function that saves a form at the server, as a row of a list such as the user's contacts: `save(form)` adds
 * a new row, and `save(form, key)` changes the row with this key. `save` blocks the page until the outcome is known.
 * `list` has the functions that send the form and load the rows of the list: see `RowForm`.
 *
 * If the row is saved, `save` resolves to a response: the caller shows the success and closes the form. Of this
 * response, use only `retMsg`, which may be missing. Otherwise `save` resolves to undefined, and the caller shows
 * nothing: the user cancelled, or has read why the row wasn't saved.
 *
 * After a lost response, `save` looks for the new row in the list, so that the next try doesn't add it twice. If the
 * row is there, the next `save(form)` changes it. If that is unknown, the user can send the same form again. An edited
 * form isn't sent, unless `decide` of `list` allows it.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, matches = matchesAll, save, mayDuplicate, decide, ...action } = list
  const act = useBlockingAction()
  /** the key of the new row, if an earlier try has added it; "" until that is known */
  let arrived = ''

  /**
   * Returns whether the row with this key has the same content as the form. Without a key, returns whether there is any
   * row with this content. Returns undefined if that is unknown. If there is such a row, stores its key in `arrived`.
   */
  async function isThere(form: Form, key = ''): Promise<boolean | undefined> {
    const found = await rows(form, key)
    const same = found?.find((row) => (!key || keyOf(row) === key) && matches(row, form))
    if (same) arrived = keyOf(same)
    return found && !!same
  }
  const delivery = useDelivery(({ text }) => isThere(JSON.parse(text) as Form))

  return (form: Form, key = ''): Promise<ResponseRecord<unknown> | undefined> => {
    const text = JSON.stringify(form)
    async function run(): Promise<Result | undefined> {
      const { state, sent } = key || arrived ? {} : await delivery.findPending(text)
      // If an earlier try has added the row, `findPending` has found it and set `arrived`: change that row.
      const existingKey = key || arrived
      if (existingKey) return settle(await save(form, existingKey), () => isThere(form, existingKey))
      if (sent && (state === 'blocked' || mayDuplicate)) {
        const decision = await decide?.(JSON.parse(sent.text) as Form, sent.text === text)
        if (decision === 'cancelled') return undefined
        if (!decision) return { state: 'unknown' }
        await delivery.forget(sent)
        if (decision === 'saved') return { state: 'confirmed', response: { retCode: RetCode.ok } }
      }
      return delivery.deliver({ no: '', text }, () => save(form, ''))
    }
    return act(run, { msg: '正在保存中，请稍候', ...action })
  }
}
