import { computed, shallowRef } from 'vue'
import type { HandedLine } from '@/shared/records/line'

const has = (lines: readonly HandedLine[], lineId: string) => lines.some((line) => line.lineId === lineId)

/** The records that are chosen for a claim, each once, in the order of their choice. Some may not be listed now. */
export function useSelection() {
  const selected = shallowRef<readonly HandedLine[]>([])
  const without = (ids: readonly string[]) => selected.value.filter((line) => !ids.includes(line.lineId))

  return {
    selected,
    isSelected: (lineId: string) => has(selected.value, lineId),
    /** one of them still lacks something that a claim needs */
    isIncomplete: computed(() => selected.value.some(({ fillState }) => fillState === '0')),
    toggle(line: HandedLine): void {
      selected.value = has(selected.value, line.lineId) ? without([line.lineId]) : [...selected.value, line]
    },
    set: (lines: readonly HandedLine[]) => void (selected.value = lines),
    drop: (ids: readonly string[]) => void (selected.value = without(ids)),
    /** Takes over what has changed in the records meanwhile. */
    renew(lines: readonly HandedLine[]): void {
      selected.value = selected.value.map((old) => lines.find((line) => line.lineId === old.lineId) ?? old)
    },
  }
}
