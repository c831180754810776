import type { ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { settle, type Result } from './outcomes'
import { useDelivery } from './use-delivery'
import { useBlockingAction } from './use-server-action'

interface RowForm<Form, Row> {
  /**
   * Loads the rows that contain the form once it is saved: the one with this key, or the newest ones for a new row. Returns
   * undefined if they can't be loaded, or don't tell.
   */
  rows: (form: Form, key: string) => Promise<readonly Row[] | undefined>
  key: (row: Row) => string
  /** whether a row has the form's content; without it, all fields are compared */
  matches?: (row: Row, form: Form) => boolean
  /** adds a row, or changes the one with this key */
  save: (form: Form, key: string) => Promise<ResponseRecord<unknown>>
  /** The server saves the same new row twice. It is sent again only once it is certain that the first one hasn't arrived. */
  isDoubled?: true
  /**
   * Runs before a row with `isDoubled` is sent again while the outcome of `earlier` is unknown. Returns whether the user wants
   * `another` row, takes `earlier` for `saved`, or has `cancelled`; undefined if there is nothing to ask.
   */
  decide?: (earlier: Form, isSame: boolean) => Promise<'another' | 'saved' | 'cancelled' | undefined>
  msg?: string
  /** the message if it stays unknown whether the row was saved */
  unknownOutcome: string
  /** see `useServerAction` */
  reload?: () => unknown
}

/** Returns whether a row has the same values as a form in all of the form's fields. Spaces around them don't count. */
export const matchesAll = (row: object, form: object): boolean =>
  Object.entries(form).every(
    ([name, value]) => String(row[name as keyof typeof row] ?? '').trim() === String(value).trim(),
  )

/**
 * Returns a function that saves a form as a row of a list: a new row, or the one with the given key. It returns the response
 * if the row is saved, undefined otherwise; the user has then seen why. After a lost response the list shows whether the row
 * has arrived. If the user corrects the form after that, the same row is changed, and no second one is added.
 */
export function useRowForm<Form extends object, Row extends object>(list: RowForm<Form, Row>) {
  const { rows, key: keyOf, matches = matchesAll, save, isDoubled, decide, ...action } = list
  const act = useBlockingAction()
  /** the key of the new row, once it has been found */
  let arrived = ''

  /** Whether the row with this key, or any row, has the form's content; undefined if that is unknown. */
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
      // Finds the row if an earlier try has arrived.
      const { state, sent } = key || arrived ? {} : await delivery.look(text)
      const known = key || arrived
      if (known) return settle(await save(form, known), () => isThere(form, known))
      if (sent && (state === 'blocked' || isDoubled)) {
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
