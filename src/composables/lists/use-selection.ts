import { computed, shallowRef } from 'vue'
import { FillState, type RecordSorting } from '#domain/codes/lines'
import type { ConsumeLine, PassedLine } from '#domain/records/line'
import type { Paged, ResponseRecord } from '#domain/records/response'
import { useShared, type Api } from '@/shared'
import { outcomeOf, type Outcome } from '@/shared/outcomes'
import { findRows } from './find-rows'

const has = (lines: readonly PassedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/**
 * Requests one page of the user's consumption records that no active claim contains; the first page is 1. Resolves to
 * the response, with up to `limit` records in `data.items`.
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

/** Returns the selection of consumption records for a claim, which is empty at first. */
export function useSelection() {
  const { api } = useShared()
  const selected = shallowRef<readonly PassedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  function update(lines: readonly PassedLine[]): void {
    selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
  }

  /**
   * Loads the records of the rejected claim to which `lines` belong. The user can claim these records again, but some
   * servers don't list them. Resolves to `[]` if `lines` belong to no claim, and to undefined if loading fails.
   */
  async function loadRejected(lines: readonly PassedLine[]): Promise<readonly PassedLine[] | undefined> {
    const { reimNo } = lines.find((line) => line.reimNo) ?? {}
    if (!reimNo) return []
    const response = await api.requestSilently('reimRefill', { reimNo })
    // The claim can't be resubmitted any more. Keep its records: the server says why when it refuses the new claim.
    if (outcomeOf(response) === 'refused') return lines
    return response.data && (response.data.reimLines ?? []).map((line) => ({ ...line, reimNo }))
  }

  return {
    /** the records in the order in which they were selected */
    selected,
    isSelected: (lineId: string) => has(selected.value, lineId),
    /** whether a selected record lacks data that a claim requires */
    isIncomplete: computed(() => selected.value.some(({ fillState }) => fillState === FillState.incomplete)),
    toggle(line: PassedLine): void {
      selected.value = has(selected.value, line.lineId) ? without([line.lineId]) : [...selected.value, line]
    },
    /** Replaces the whole selection. */
    set: (lines: readonly PassedLine[]) => void (selected.value = lines),
    /** Deselects records. */
    drop: (ids: readonly string[]) => void (selected.value = without(ids)),
    /**
     * Replaces the selected records by their current versions, and deselects those that can't be claimed any more, for
     * example because a colleague claims them now. Call `check(listed)` when the page has loaded its list, and
     * `check([])` before the selected records are submitted: only records that are missing in `listed` are loaded.
     *
     * After the outcomes "refused" and "unknown", no record was deselected. Pass `api.requestSilently` for a retry.
     */
    async check(listed: readonly PassedLine[], request = api.request): Promise<Outcome> {
      update(listed)
      const unlisted = selected.value.map(({ lineId }) => lineId).filter((id) => !has(listed, id))
      if (!unlisted.length) return 'data'
      const { outcome, rows } = await findRows(
        (page, limit) => requestRecords(request, { page, limit }),
        ({ lineId }) => lineId,
        unlisted,
      )
      if (outcome === 'refused' || outcome === 'unknown') return outcome
      update(rows)
      const missing = selected.value.filter(({ lineId }) => !has([...listed, ...rows], lineId))
      const rejected = await loadRejected(missing)
      if (!rejected) return 'unknown'
      update(rejected)
      selected.value = without(missing.map(({ lineId }) => lineId).filter((id) => !has(rejected, id)))
      return outcome
    },
  }
}
