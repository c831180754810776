import { computed, shallowRef } from 'vue'

/** One option of a list, shown as a row or a tile. */
export interface Choice<Code = string | number> {
  code: Code
  name: string
  /** a word in front of the name: 价格 in the row 价格 低到高 */
  label?: string
  /** an icon in front of the name, such as "assets:fly_XA.png" */
  img?: string
}

interface Rules<Code> {
  /** the codes of options, besides 不限, that can't be combined with others */
  exclusive?: Code[]
  /** whether the user can select several options. A number is the maximum. */
  multiple?: boolean | number
  /** whether a second tap deselects an option; by default only with `multiple` */
  canDeselect?: boolean
  /** the codes that are selected at first, and again whenever the user has deselected all options */
  defaultCodes?: Code[]
}

export type Choices<Code = string | number> = ReturnType<typeof useChoices<Code>>

/**
 * Manages which options of a list are selected, for example in one category of a filter sheet. By default a tap selects
 * an option in place of the one before. The code "" stands for the option 不限, which can't be combined with others.
 */
export function useChoices<Code>({
  exclusive = [],
  multiple = false,
  canDeselect = !!multiple,
  defaultCodes = [],
}: Rules<Code> = {}) {
  const chosen = shallowRef<readonly Code[]>(defaultCodes)
  const isFilter = (code: unknown) => code !== ''
  const isExclusive = (code: Code) => !multiple || !isFilter(code) || exclusive.includes(code)
  const isChosen = (code: Code) => chosen.value.includes(code)

  return {
    isChosen,
    /** Returns whether an option can't be combined with others. */
    isExclusive,
    /** whether any option except 不限 is selected */
    isFiltering: computed(() => chosen.value.some(isFilter)),
    /** Selects or deselects an option after a tap. Returns false if the maximum is already selected. */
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
     * Replaces the selection, for example by the page's active filter. Leaves out codes that can't be combined with the
     * first one. `set([])` selects the `defaultCodes`.
     */
    set([first, ...others]: Code[]) {
      if (first === undefined) chosen.value = defaultCodes
      else chosen.value = [first, ...(isExclusive(first) ? [] : others.filter((code) => !isExclusive(code)))]
    },
    /** Selects the `defaultCodes`. */
    clear: () => void (chosen.value = defaultCodes),
    /** Returns the selected rows in the order of `rows`, without 不限. */
    selectedOf: <Row extends { code: Code }>(rows: readonly Row[]): Row[] =>
      rows.filter(({ code }) => isFilter(code) && isChosen(code)),
  }
}
