import { computed, shallowRef } from 'vue'
import { useShared, type Api, type Paged, type ResponseRecord } from '@/shared'
import { FillState, type RecordOrder } from '@/shared/codes/lines'
import { optionalData, type Outcome } from '@/shared/outcomes'
import type { ConsumeLine, PassedLine } from '@/shared/records/line'
import { findRows } from './find-rows'

const has = (lines: readonly PassedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/** Asks for the user's records without any filter. They come by month, and are answered one by one. */
export async function requestRecords(
  ask: Api['request'],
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
  const selected = shallowRef<readonly PassedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  /** Takes over what has changed in the records meanwhile. */
  function update(lines: readonly PassedLine[]): void {
    selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
  }

  /**
   * Which of these records can't be claimed any more, since no list has them. A server may list free ones only: others
   * are still held for the rejected claim that is filled in anew. Nothing while nobody knows.
   */
  async function goneOf(unlisted: readonly PassedLine[]): Promise<string[] | undefined> {
    const { reimNo } = unlisted.find((line) => line.reimNo) ?? {}
    const claim = reimNo
      ? await optionalData(api.requestSilently('reimRefill', { reimNo }), { reimLines: unlisted })
      : { reimLines: [] }
    return claim && unlisted.map(({ lineId }) => lineId).filter((id) => !has(claim.reimLines ?? [], id))
  }

  return {
    selected,
    isSelected: (lineId: string) => has(selected.value, lineId),
    /** one of them still lacks something that a claim needs */
    isIncomplete: computed(() => selected.value.some(({ fillState }) => fillState === FillState.incomplete)),
    toggle(line: PassedLine): void {
      selected.value = has(selected.value, line.lineId) ? without([line.lineId]) : [...selected.value, line]
    },
    set: (lines: readonly PassedLine[]) => void (selected.value = lines),
    drop: (ids: readonly string[]) => void (selected.value = without(ids)),
    update,
    /**
     * Renews them all, and drops those that can't be claimed any more, as when they were given away and the answer was
     * lost. One that isn't listed may be on a later page or behind the filter: then the server is asked for all. Where
     * it doesn't tell, they stay.
     */
    async check(listed: readonly PassedLine[], ask = api.request): Promise<Outcome> {
      const unlisted = selected.value.map(({ lineId }) => lineId).filter((id) => !has(listed, id))
      if (!unlisted.length) return 'data'
      const { outcome, rows } = await findRows(
        (page, limit) => requestRecords(ask, { page, limit }),
        ({ lineId }) => lineId,
        unlisted,
      )
      if (outcome === 'refused' || outcome === 'unknown') return outcome
      update(rows)
      const known = [...listed, ...rows]
      const gone = await goneOf(selected.value.filter(({ lineId }) => !has(known, lineId)))
      if (!gone) return 'unknown'
      selected.value = without(gone)
      return outcome
    },
  }
}
