import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import { settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /**
   * Loads the list after a lost response, to check whether the form was saved. The result must contain the row with
   * this `key`, or the newest rows if `key` is "". Resolves to undefined if loading fails, or if the rows can't be
   * compared with the form.
   */
  rows: (form: Form, key: string) => Promise<readonly Row[] | undefined>
  /** Returns the key of a row. It must not be "". */
  key: (row: Row) => string
  /** Returns whether a row has the form's content. By default all fields of the form are compared. */
  matches?: (row: Row, form: Form) => boolean
  /** Sends the request that changes the row with this `key`, or that adds a row if `key` is "". */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /**
   * Decides whether to send the form if an earlier try may already have added a row, or may still do so. `earlier` is
   * the form of the earlier try, and `isSame` is true for an unchanged form. Resolves to
   * - "another": the form is sent, and adds another row.
   * - "saved": nothing is sent, and the page shows a success, because the earlier row is enough.
   * - "cancelled": nothing is sent, because the user cancelled.
   * - undefined: nothing is sent, and the user reads `unknownOutcome`.
   *
   * Pass `decide` if the server adds a second row when it receives the same form twice. Without `decide`, an unchanged
   * form is sent again, and a changed form isn't sent.
   */
  decide?: (earlier: Form, isSame: boolean) => Promise<'another' | 'saved' | 'cancelled' | undefined>
  /** the text that the user reads while they wait, by default 正在保存中，请稍候 */
  msg?: string
  /** the message if the client can't find out whether the row was saved */
  unknownOutcome: string
  /** Reloads what the page shows, after a refusal, a failure or an unknown outcome. */
  reload?: () => unknown
}

/** Returns whether all fields of a form have the same values in a row. Spaces around the values are ignored. */
export const matchesAll = (row: object, form: object): boolean =>
  Object.entries(form).every(
    ([name, value]) => String(row[name as keyof typeof row] ?? '').trim() === String(value).trim(),
  )

/**
 * Returns a function that saves a form at the server, as a row of a list such as the user's contacts: `save(form)` adds
 * a row, and `save(form, key)` changes the row with this `key`.
 *
 *     const response = await save({ ...contact }, contactId)
 *     if (!response) return // The user cancelled, or has read why the row wasn't saved.
 *     utils.toast(response.retMsg ?? '保存成功')
 *     utils.pop()
 *
 * After a lost response, `save` looks for the new row in the list, and once more if the user saves again. Once it has
 * found the row, `save(form)` changes this row instead of adding another. So don't add two rows with the same `save`
 * function.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, matches = matchesAll, save, decide, ...action } = list
  const act = useBlockingAction()
  /** the key of the saved row, if the row was found in the list after a lost response; otherwise "" */
  let savedKey = ''

  /**
   * Returns whether the list has a row with the form's content, and stores the row's key in `savedKey`. If `key` isn't
   * "", only the row with this `key` is compared. Returns undefined if `rows` resolves to undefined.
   */
  async function isThere(form: Form, key = ''): Promise<boolean | undefined> {
    const found = await rows(form, key)
    const same = found?.find((row) => (!key || keyOf(row) === key) && matches(row, form))
    if (same) savedKey = keyOf(same)
    return found && !!same
  }
  const delivery = useDelivery(({ text }) => isThere(JSON.parse(text) as Form))

  return (form: Form, key = ''): Promise<ResponseRecord<unknown> | undefined> => {
    const text = JSON.stringify(form)
    async function run(): Promise<Result | undefined> {
      const { state, sent } = key || savedKey ? {} : await delivery.findPending(text)
      // `findPending` sets `savedKey` if the new row is already in the list: change this row, and don't add another.
      const existingKey = key || savedKey
      if (existingKey) return settle(await save(form, existingKey), () => isThere(form, existingKey))
      if (sent && (state === 'blocked' || decide)) {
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
