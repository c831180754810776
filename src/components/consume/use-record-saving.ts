import { useRefusal } from '@/composables/use-refusal'
import { useShared } from '@/shared'
import type { ConsumeLine, LineInput } from '@/shared/records/line'

/**
 * Saves a record, a new one where it has no `lineId`. An answer can be lost on its way though the record has been
 * made: then it is looked for, and what is saved after that changes it, so that no expense stands there twice.
 */
export function useRecordSaving(lineId: string) {
  const { api } = useShared()
  const tellRefusal = useRefusal()

  async function newest(): Promise<ConsumeLine[] | undefined> {
    const everything = { reimItem: '', reimItems: [], startDate: '', endDate: '' }
    const found = await api.get('consumeQueryByMonth', { page: 1, limit: 10, ...everything, sort: '1' })
    return found?.items.flatMap((month) => Object.values(month).flat())
  }
  const before = lineId ? undefined : newest()
  /** what was sent without an answer */
  let unsure: LineInput | undefined

  async function findMade({ reimItem, reimAmount }: LineInput): Promise<string> {
    const known = (await before)?.map((line) => line.lineId)
    const made = (await newest())?.find(
      (line) =>
        known?.includes(line.lineId) === false &&
        line.reimItem === reimItem &&
        line.reimAmount === reimAmount,
    )
    return made?.lineId ?? ''
  }

  /** Answers whether the server has the record now; the user knows why it hasn't. */
  return async (record: LineInput): Promise<boolean> => {
    if (unsure) lineId ||= await findMade(unsure)
    const answer = await (lineId
      ? api.ask('reimLineUpdate', { ...record, lineId, autoStatus: '2' })
      : api.ask('reimLineAdd', record))
    const { retCode, data } = answer
    if (retCode === '200' && data) return true
    if (retCode === '401') return false
    if (!lineId && retCode !== '400') {
      unsure = record
      lineId = await findMade(record)
      if (lineId) return true
    }
    tellRefusal(answer)
    return false
  }
}
