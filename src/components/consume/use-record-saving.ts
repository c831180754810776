import { everything } from '@/composables/use-selection'
import { isUnsure, unsureText, useSending } from '@/composables/use-sending'
import { useShared } from '@/shared'
import { AutoState, RecordOrder } from '@/shared/codes/lines'
import type { ConsumeLine, LineInput } from '@/shared/records/line'

/**
 * Saves a record, a new one where it has no `lineId`. An answer can be lost on its way though the record has been
 * made: then it is looked for, and what is saved after that changes it, so that no expense stands there twice.
 */
export function useRecordSaving(lineId: string) {
  const { api } = useShared()
  const send = useSending()

  async function newest(): Promise<ConsumeLine[] | undefined> {
    const found = await api.get('consumeQueryByMonth', {
      page: 1,
      limit: 10,
      ...everything,
      sort: RecordOrder.created,
    })
    return found?.items.flatMap((month) => Object.values(month).flat())
  }
  const before = lineId ? undefined : newest()
  /** what was sent without an answer */
  let unheard: LineInput | undefined

  /** Whether a record was made of what was sent; undefined when nobody can tell. */
  async function findMade({ reimItem, reimAmount }: LineInput): Promise<boolean | undefined> {
    const [known, now] = [await before, await newest()]
    if (!known || !now) return undefined
    const made = now.find(
      (line) =>
        known.every((other) => other.lineId !== line.lineId) &&
        line.reimItem === reimItem &&
        line.reimAmount === reimAmount,
    )
    lineId = made?.lineId ?? ''
    return !!made
  }

  const update = (record: LineInput) =>
    api.send('reimLineUpdate', { ...record, lineId, autoStatus: AutoState.saved })

  /** Answers whether the server has the record now; the user knows why it hasn't. */
  return async (record: LineInput): Promise<boolean> => {
    async function save() {
      if (unheard && !lineId) await findMade(unheard)
      const answer = await (lineId ? update(record) : api.send('reimLineAdd', record))
      if (!isUnsure(answer)) return answer
      // The same change again does no harm.
      if (lineId) return update(record)
      unheard = record
      return answer
    }
    const isDone = async () => (lineId ? undefined : findMade(record))
    return !!(await send(save, { msg: '正在提交，请稍候...', isDone, unsure: unsureText('消费记录') }))
  }
}
