import { computed, shallowRef } from 'vue'

/** One option of a list, shown as a row or a tile. */
export interface Choice<Code = string | number> {
  code: Code
  name: string
  /** a category, shown in a column of its own before the name */
  label?: string
  /** a picture, shown before the name */
  img?: string
}

interface Rules<Code> {
  /** the code of the option 不限, which can't be combined with others and filters nothing */
  anyCode?: Code
  /** besides `anyCode`, the codes that can't be combined with others */
  exclusive?: Code[]
  /** whether several options can be selected together; a number is the maximum */
  multiple?: boolean | number
  /** whether a second tap deselects an option; by default only if several options can be selected together */
  canDeselect?: boolean
  /** the codes that are selected at first, and whenever the user has deselected all options; none by default */
  defaultCodes?: Code[]
}

export type Choices<Code = string | number> = ReturnType<typeof useChoices<Code>>

/**
 * Keeps which options of a list are selected, for example in one category of a filter sheet. By default the user can
 * select one option, and a tap on another one replaces it. With `multiple` they can select several; a number is the
 * maximum. Even then some options can't be combined with others: 不限, whose code is `anyCode`, and those in
 * `exclusive`.
 * - `choose(code)` selects an option, or deselects it if it is selected already. Call it after each tap. It returns
 *   false, and selects nothing, if the maximum is already selected. `canDeselect` says whether options can be
 *   deselected, by default only with `multiple`.
 * - `isChosen(code)` returns whether an option is selected. `selectedOf(rows)` returns the selected rows, without 不限.
 * - `isFiltering`, a ref, says whether anything but 不限 is selected.
 * - `isExclusive(code)` returns whether an option can't be combined with others.
 * - `set(codes)` replaces the selection, for example by the page's active filter.
 * - `clear` selects the `defaultCodes`, none by default. They are also selected at first, and whenever the user has
 *   deselected all options.
 */
export function useChoices<Code>({
  anyCode,
  exclusive = [],
  multiple = false,
  canDeselect = !!multiple,
  defaultCodes = [],
}: Rules<Code> = {}) {
  const chosen = shallowRef<readonly Code[]>(defaultCodes)
  const isFilter = (code: Code) => anyCode === undefined || code !== anyCode
  const isExclusive = (code: Code) => !multiple || !isFilter(code) || exclusive.includes(code)
  const isChosen = (code: Code) => chosen.value.includes(code)

  return {
    isChosen,
    /** Returns whether an option can't be combined with others. */
    isExclusive,
    /** whether anything but 不限 is selected; the category of this list is then marked with a dot */
    isFiltering: computed(() => chosen.value.some(isFilter)),
    /**
     * Selects or deselects an option after a tap. Returns false, and selects nothing, if the maximum is already
     * selected.
     */
    choose(code: Code): boolean {
      if (isChosen(code)) {
        if (canDeselect) chosen.value = chosen.value.filter((other) => other !== code)
        if (!chosen.value.length) chosen.value = defaultCodes
        return true
      }
      const kept = isExclusive(code) ? [] : chosen.value.filter((other) => !isExclusive(other))
      if (typeof multiple === 'number' && kept.length >= multiple) return false
      chosen.value = [...kept, code]
      return true
    },
    /**
     * Replaces the selection by these codes, for example by those of the page's active filter. Leaves out codes that
     * can't be combined with the first one. With `[]`, selects the default codes.
     */
    set([first, ...others]: Code[]) {
      if (first === undefined) chosen.value = defaultCodes
      else chosen.value = [first, ...(isExclusive(first) ? [] : others.filter((code) => !isExclusive(code)))]
    },
    clear: () => void (chosen.value = defaultCodes),
    /** Returns the selected rows in the order of `rows`, without 不限. */
    selectedOf: <Row extends { code: Code }>(rows: readonly Row[]): Row[] =>
      rows.filter(({ code }) => isFilter(code) && isChosen(code)),
  }
}
