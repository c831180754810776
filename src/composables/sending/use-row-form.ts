import type { ResponseRecord } from '@/shared'
import { settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /** the rows among which it stands once it is saved, under this key if it has one; nothing when they can't be had */
  rows: (form: Form, key: string) => Promise<readonly Row[] | undefined>
  key: (row: Row) => string
  /** by what a row is known to hold a form, where that isn't every field */
  matches?: (row: Row, form: Form) => boolean
  /** adds a row, or changes the one with this key */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /** to the server the same new row twice is two of them */
  isDoubled?: true
  msg?: string
  /** what the user is told when nobody can tell whether it was saved */
  unknownOutcome: string
  /** as `useSending` has it */
  reload?: () => unknown
}

/** Whether a row has all that a form holds. */
export const matchesAll = (row: object, form: object): boolean =>
  Object.entries(form).every(
    ([name, value]) => String(row[name as keyof typeof row] ?? '').trim() === String(value).trim(),
  )

/**
 * Saves a form that becomes a row of some list. An answer can be lost on its way though the row is there: the list tells
 * then. Who corrects such a form changes the row that has arrived, in place of adding another beside it.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, matches = matchesAll, save, isDoubled, ...action } = list
  const act = useBlockingAction()
  /** the key of the new row, once it was found */
  let arrived = ''

  /** Whether a row, any or the one with this key, holds just this; undefined when nobody can tell. */
  async function isThere(form: Form, key = ''): Promise<boolean | undefined> {
    const found = await rows(form, key)
    const same = found?.find((row) => (!key || keyOf(row) === key) && matches(row, form))
    if (same) arrived = keyOf(same)
    return found && !!same
  }
  const delivery = useDelivery(({ text }) => isThere(JSON.parse(text) as Form))

  /** Without a `key` it is a new row. */
  return (form: Form, key = ''): Promise<ResponseRecord<unknown> | undefined> => {
    const text = JSON.stringify(form)
    async function run(): Promise<Result> {
      // Finds the row if an earlier try has arrived.
      const { state } = key || arrived ? {} : await delivery.look(text)
      const known = key || arrived
      if (known) return settle(await save(form, known), () => isThere(form, known))
      if (state === 'blocked' || (isDoubled && state !== 'new')) return { state: 'unknown' }
      return delivery.deliver({ no: '', text }, () => save(form, ''))
    }
    return act(run, { msg: '正在保存中，请稍候', ...action })
  }
}
