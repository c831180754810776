import { computed, shallowRef } from 'vue'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { FillState } from '@/shared/codes/lines'
import type { HandedLine } from '@/shared/records/line'

const has = (lines: readonly HandedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/** A search among the records without any filter. */
export const everything = {
  reimItem: '' as const,
  reimItems: [],
  startDate: '',
  endDate: '',
  sort: '' as const,
}
const limit = 100

/** The records that are chosen for a claim, each once, in the order of their choice. Some may not be listed now. */
export function useSelection() {
  const { api } = useShared()
  const selected = shallowRef<readonly HandedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  /** Takes over what has changed in the records meanwhile. */
  function renew(lines: readonly HandedLine[]): void {
    selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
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
     * lost. One that isn't listed may be on a later page or behind the filter: then the server is asked for all. False
     * when that could not be found out.
     */
    async check(listed: readonly HandedLine[]): Promise<boolean> {
      let known = listed
      const isKnown = ({ lineId }: HandedLine) => has(known, lineId)
      for (let page = 1, total = Infinity; !selected.value.every(isKnown); page++) {
        if ((page - 1) * limit >= total) {
          selected.value = selected.value.filter(isKnown)
          return true
        }
        const { retCode, data } = await api.ask('consumeQueryByMonth', { page, limit, ...everything })
        if (retCode !== answered.yes) return false
        total = data?.totalCount ?? 0
        known = [...known, ...(data?.items ?? []).flatMap((month) => Object.values(month).flat())]
        renew(known)
      }
      return true
    },
  }
}
