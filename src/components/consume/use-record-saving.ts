import { everything } from '@/composables/use-selection'
import {
  isOver,
  isUnsure,
  mayArrive,
  noLine,
  rowsOf,
  unsureText,
  useSending,
} from '@/composables/use-sending'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { AutoState, RecordOrder } from '@/shared/codes/lines'
import type { ConsumeLine, LineInput } from '@/shared/records/line'

/**
 * Saves a record, a new one where it has no `lineId`. An answer can be lost on its way though the record has been
 * made: then it is looked for before anything else happens, and what is saved after that changes it, so that no expense
 * stands there twice. While it may still arrive nothing goes out.
 */
export function useRecordSaving(lineId: string) {
  const { api } = useShared()
  const send = useSending()

  async function newest(): Promise<ConsumeLine[] | undefined> {
    const asked = { page: 1, limit: 10, ...everything, sort: RecordOrder.created }
    const months = await rowsOf(api.ask('consumeQueryByMonth', asked))
    return months?.flatMap((month) => Object.values(month).flat())
  }
  /** what stood there before: a new record is known by it */
  let before = lineId ? undefined : newest()
  /** what was sent without an answer */
  let unheard: { record: LineInput; time: number } | undefined

  /** Whether a record was made of it; undefined when nobody can tell. */
  async function isMade(): Promise<boolean | undefined> {
    if (lineId || !unheard) return undefined
    const { reimItem, reimAmount } = unheard.record
    const [known, now] = await Promise.all([before, newest()])
    const made = now?.find(
      (line) =>
        known?.every((other) => other.lineId !== line.lineId) &&
        line.reimItem === reimItem &&
        line.reimAmount === reimAmount,
    )
    lineId = made?.lineId ?? ''
    if (made) return true
    return now && !mayArrive(unheard.time) ? false : undefined
  }

  async function add(record: LineInput) {
    if (!(await before)) before = newest()
    if (!(await before)) return { retCode: answered.no, retMsg: noLine }
    unheard = { record, time: Date.now() }
    const answer = await api.send('reimLineAdd', record)
    // Without its number nobody knows whether it was made.
    if (answer.retCode === answered.yes && !answer.data) return { retCode: answered.none }
    if (isOver(answer)) unheard = isUnsure(answer) ? { record, time: 0 } : undefined
    return answer
  }

  async function update(record: LineInput) {
    const change = () => api.send('reimLineUpdate', { ...record, lineId, autoStatus: AutoState.saved })
    const answer = await change()
    // The same change again does no harm.
    return isUnsure(answer) ? change() : answer
  }

  /** Answers whether the server has the record now; the user knows why it hasn't. */
  return async (record: LineInput): Promise<boolean> => {
    async function save() {
      if (unheard && !lineId && (await isMade()) === undefined) return { retCode: answered.none }
      return lineId ? update(record) : add(record)
    }
    /** What was corrected since isn't there yet: the next try changes what has arrived. */
    async function isDone() {
      const found = await isMade()
      return found && JSON.stringify(unheard?.record) !== JSON.stringify(record) ? undefined : found
    }
    return !!(await send(save, {
      msg: '正在提交，请稍候...',
      isDone,
      unsure: unsureText('消费记录'),
    }))
  }
}
