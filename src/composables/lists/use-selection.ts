import { computed, shallowRef } from 'vue'
import { useShared, type Api, type Paged, type ResponseRecord } from '@/shared'
import { FillState, type RecordSorting } from '@/shared/codes/lines'
import { optionalData, type Outcome } from '@/shared/outcomes'
import type { ConsumeLine, PassedLine } from '@/shared/records/line'
import { findRows } from './find-rows'

const has = (lines: readonly PassedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/**
 * Requests one page of all the user's consumption records; the first page is 1. Resolves to the response. The server
 * groups the records by month, but here `data.items` is a flat list.
 */
export async function requestRecords(
  request: Api['request'],
  query: { page: number; limit: number; sort?: RecordSorting },
): Promise<ResponseRecord<Paged<ConsumeLine>>> {
  const { data, ...response } = await request('consumeQueryByMonth', {
    reimItem: '',
    reimItems: [],
    startDate: '',
    endDate: '',
    sort: '',
    ...query,
  })
  return { ...response, data: data && { ...data, items: data.items?.flatMap(Object.values).flat() } }
}

/**
 * Returns a selection of consumption records for a claim, empty at first, and functions to change it.
 * - `selected`, a ref, has the records in the order in which they were selected. `isSelected(id)` returns whether a
 *   record is among them. `isIncomplete`, a ref, says whether one of them lacks data that a claim requires.
 * - `toggle(record)` selects a record, or deselects it. `set(records)` replaces the whole selection. `drop(ids)`
 *   deselects records.
 * - `update(records)` replaces selected records by their current versions in `records`.
 * - `check(listed)` updates the selected records from the server, except those in `listed`, which the page has just
 *   loaded. It deselects records that can't be claimed any more, without telling the user. Call it before you use the
 *   selection. If it resolves to "refused" or "unknown", loading has failed, and it has deselected none.
 */
export function useSelection() {
  const { api } = useShared()
  const selected = shallowRef<readonly PassedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  /** Replaces selected records by their current versions in `lines`. */
  function update(lines: readonly PassedLine[]): void {
    selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
  }

  /**
   * Finds out which records can't be claimed any more. `unlisted` are the selected records that are missing in the
   * server's list of the user's records. They may belong to a rejected claim that the user resubmits: some servers
   * don't list such records, so this function looks for them in the claim. Resolves to the ids of the records that
   * aren't there either, or to undefined if the outcome is unknown.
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
    /** whether at least one selected record lacks data that a claim requires */
    isIncomplete: computed(() => selected.value.some(({ fillState }) => fillState === FillState.incomplete)),
    toggle(line: PassedLine): void {
      selected.value = has(selected.value, line.lineId) ? without([line.lineId]) : [...selected.value, line]
    },
    set: (lines: readonly PassedLine[]) => void (selected.value = lines),
    drop: (ids: readonly string[]) => void (selected.value = without(ids)),
    update,
    /**
     * Updates the selected records from the server, except those in `listed`, which the page has just loaded. Deselects
     * records that can't be claimed any more, for example because a colleague claims them now. Resolves to "refused" or
     * "unknown" if loading fails, and then deselects none.
     */
    async check(listed: readonly PassedLine[], request = api.request): Promise<Outcome> {
      const unlisted = selected.value.map(({ lineId }) => lineId).filter((id) => !has(listed, id))
      if (!unlisted.length) return 'data'
      const { outcome, rows } = await findRows(
        (page, limit) => requestRecords(request, { page, limit }),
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
