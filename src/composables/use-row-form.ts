import type { ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { isOver, isUnsure, mayArrive, useSending } from './use-sending'

interface RowForm<Form, Row> {
  /** the rows among which it stands once it is saved; nothing when they can't be had */
  rows: (form: Form) => Promise<readonly Row[] | undefined>
  key: (row: Row) => string
  /** adds a row, or changes the one with this key */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /** what the user is told when nobody can tell whether it was saved */
  unsure: string
}

/**
 * Saves a form that becomes a row of some list. An answer can be lost on its way though the row is there: the list tells
 * then. Who corrects such a form changes the row that has arrived, in place of adding another beside it.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, save, unsure } = list
  const send = useSending()
  /** went out as a new row without a clear answer, and when */
  let unheard: { form: Form; time: number } | undefined
  /** the key of its row, once that was found */
  let arrived = ''

  /** The key of the row, any or this one, that holds just this; "" when none does, nothing when nobody can tell. */
  async function find(form: Form, key = ''): Promise<string | undefined> {
    const found = await rows(form)
    if (!found) return undefined
    const isSame = (row: Row) =>
      Object.entries(form).every(
        ([name, value]) => String(row[name as keyof Row] ?? '') === String(value).trim(),
      )
    const same = found.find((row) => (!key || keyOf(row) === key) && isSame(row))
    return same ? keyOf(same) : ''
  }

  /** Without a `key` it is a new row. */
  return (form: Form, key = ''): Promise<ResponseRecord<unknown> | false | undefined> => {
    async function run(): Promise<ResponseRecord<unknown>> {
      if (unheard && !arrived) {
        const found = await find(unheard.form)
        const isSame = JSON.stringify(form) === JSON.stringify(unheard.form)
        // The same again is one row to the server; a corrected one waits until the first can't come any more.
        if (found === undefined || (!found && !isSame && mayArrive(unheard.time)))
          return { retCode: answered.none }
        arrived = found
      }
      const answer = await save(form, key || arrived)
      // Once this try is over, the same from before may still arrive.
      if (!key && !arrived && isUnsure(answer))
        unheard = { form, time: isOver(answer) ? (unheard?.time ?? 0) : Date.now() }
      return answer
    }
    const isDone = async () => {
      const found = await find(form, key || arrived)
      return found === undefined ? undefined : found !== ''
    }
    return send(run, { msg: '正在保存中，请稍候', unsure, isDone })
  }
}
