import type { ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /**
   * Loads the rows in which to look for a saved form: the row with this key, or the newest rows if `key` is "".
   * Resolves to undefined if the rows can't show whether the form was saved: loading has failed, or a row with the same
   * content may be an older one.
   */
  rows: (form: Form, key: string) => Promise<readonly Row[] | undefined>
  key: (row: Row) => string
  /** Returns whether a row has the form's content. By default all fields of the form are compared. */
  matches?: (row: Row, form: Form) => boolean
  /** changes the row with this key, or adds a row if `key` is "" */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /**
   * Set this if the server doesn't recognise a retry, and would save the same new row twice. While an earlier try may
   * still arrive, `decide` then has to allow even a retry with the same content.
   */
  mayDuplicate?: true
  /**
   * Asks the user what to do if an earlier try to add a row may have been saved. `earlier` is the form as it was sent
   * then. Runs if the user has edited the form since. With `mayDuplicate` it also runs if they haven't: `isSame` is
   * then true. Returns
   * - "another" to save this form as another row;
   * - "saved" if the user doesn't need another row: nothing is sent, and the save counts as a success;
   * - "cancelled" to send nothing;
   * - undefined if there is nothing to ask, because no row looks like `earlier` yet. It may still arrive, so nothing is
   *   sent, and the user reads `unknownOutcome`.
   */
  decide?: (earlier: Form, isSame: boolean) => Promise<'another' | 'saved' | 'cancelled' | undefined>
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
 * Returns a function that saves a form as a row of a list: `save(form, key)` changes the existing row with this key,
 * `save(form)` adds a new row. It blocks the page meanwhile. `list` says how to send the form and how to load the rows:
 * see `RowForm`.
 *
 * `save` resolves to a response if the row is saved: the caller shows the success. The response may have no `retMsg`,
 * and its `data` isn't always the server's, so don't use `data`. Otherwise `save` resolves to undefined: the user
 * cancelled, or has read why.
 *
 * After a lost response, `save` looks for the new row in `rows`. Once it has found the row, later calls without a key
 * change this row. So use `save` for one new row only, and close the form after a success.
 *
 * While it is unknown whether the new row was saved, the user can send the same form again, but an edited one only if
 * `decide` allows it. With `mayDuplicate`, `decide` has to allow both.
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
      // `findPending` calls `isThere`, which sets `arrived` if an earlier try has added the row.
      const { state, sent } = key || arrived ? {} : await delivery.findPending(text)
      const known = key || arrived
      if (known) return settle(await save(form, known), () => isThere(form, known))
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
