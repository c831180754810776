import { computed, shallowRef } from 'vue'
import { useShared, type Api, type Paged, type ResponseRecord } from '@/shared'
import { FillState, type RecordOrder } from '@/shared/codes/lines'
import { help, type Outcome } from '@/shared/outcomes'
import type { ConsumeLine, HandedLine } from '@/shared/records/line'
import { lookThrough } from './look-through'

const has = (lines: readonly HandedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/** Asks for the user's records without any filter. They come by month, and are answered one by one. */
export async function askRecords(
  ask: Api['ask'],
  asked: { page: number; limit: number; sort?: RecordOrder },
): Promise<ResponseRecord<Paged<ConsumeLine>>> {
  const { data, ...answer } = await ask('consumeQueryByMonth', {
    reimItem: '',
    reimItems: [],
    startDate: '',
    endDate: '',
    sort: '',
    ...asked,
  })
  return { ...answer, data: data && { ...data, items: data.items?.flatMap(Object.values).flat() } }
}

/** The records that are chosen for a claim, each once, in the order of their choice. Some may not be listed now. */
export function useSelection() {
  const { api } = useShared()
  const selected = shallowRef<readonly HandedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  /** Takes over what has changed in the records meanwhile. */
  function renew(lines: readonly HandedLine[]): void {
    selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
  }

  /**
   * Which of these records can't be claimed any more, since no list has them. A server may list free ones only: others
   * are still held for the rejected claim that is filled in anew. Nothing while nobody knows.
   */
  async function goneOf(unlisted: readonly HandedLine[]): Promise<string[] | undefined> {
    const { reimNo } = unlisted.find((line) => line.reimNo) ?? {}
    const claim = reimNo
      ? await help(api.send('reimRefill', { reimNo }), { reimLines: unlisted })
      : { reimLines: [] }
    return claim && unlisted.map(({ lineId }) => lineId).filter((id) => !has(claim.reimLines ?? [], id))
  }

  return {
    selected,
    isSelected: (lineId: string) => has(selected.value, lineId),
    /** one of them still lacks something that a claim needs */
    isIncomplete: computed(() => selected.value.some(({ fillState }) => fillState === FillState.incomplete)),
    toggle(line: HandedLine): void {
      selected.value = has(selected.value, line.lineId) ? without([line.lineId]) : [...selected.value, line]
    },
    set: (lines: readonly HandedLine[]) => void (selected.value = lines),
    drop: (ids: readonly string[]) => void (selected.value = without(ids)),
    renew,
    /**
     * Renews them all, and drops those that can't be claimed any more, as when they were given away and the answer was
     * lost. One that isn't listed may be on a later page or behind the filter: then the server is asked for all. Where
     * it doesn't tell, they stay.
     */
    async check(listed: readonly HandedLine[], ask = api.ask): Promise<Outcome> {
      const unlisted = selected.value.map(({ lineId }) => lineId).filter((id) => !has(listed, id))
      if (!unlisted.length) return 'told'
      const { outcome, rows } = await lookThrough(
        (page, limit) => askRecords(ask, { page, limit }),
        ({ lineId }) => lineId,
        unlisted,
      )
      if (outcome === 'refused' || outcome === 'unknown') return outcome
      renew(rows)
      const known = [...listed, ...rows]
      const gone = await goneOf(selected.value.filter(({ lineId }) => !has(known, lineId)))
      if (!gone) return 'unknown'
      selected.value = without(gone)
      return outcome
    },
  }
}
