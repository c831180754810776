import { usePhone } from '@/phone'
import type { ResponseRecord } from '#domain/records/response'
import { retryOnce, settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /**
   * Loads the list, to look for the new row after a lost response. The result must contain the newest rows. Resolves to
   * undefined if loading fails, or if the new row can't be distinguished from older ones.
   */
  rows: (form: Form) => Promise<readonly Row[] | undefined>
  /** Returns the key of a row. It must not be "". */
  key: (row: Row) => string
  /** Returns whether a row has the form's content. By default all fields of the form are compared. */
  matches?: (row: Row, form: Form) => boolean
  /** Sends the request that changes the row with this `key`, or that adds a row if `key` is "". */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /** whether the server adds a second row if it receives the same new form twice */
  addsTwice?: boolean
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
 * function. While the new row may still arrive, a changed form isn't sent.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, matches = matchesAll, save, addsTwice, ...action } = list
  const act = useBlockingAction()
  const changes = usePhone().channel('changedRow')
  /** the key of the new row, if the row was found in the list after a lost response; otherwise "" */
  let savedKey = ''

  const { findPending, deliver } = useDelivery(async ({ text }) => {
    const form = JSON.parse(text) as Form
    const found = await rows(form)
    const same = found?.find((row) => matches(row, form))
    if (same) savedKey = keyOf(same)
    return found && !!same
  })

  return (form: Form, key = ''): Promise<ResponseRecord<unknown> | undefined> => {
    const text = JSON.stringify(form)
    async function run(): Promise<Result> {
      const { state } = key || savedKey ? {} : await findPending(text)
      const existingKey = key || savedKey
      if (existingKey) {
        const result = await settle(await retryOnce(() => save(form, existingKey)))
        if (result.state !== 'unsent') changes.post(existingKey)
        return result
      }
      if (state === 'blocked' || (state === 'same' && addsTwice)) return { state: 'unknown' }
      return deliver({ no: '', text }, () => save(form, ''))
    }
    return act(run, { msg: '正在保存中，请稍候', ...action })
  }
}
