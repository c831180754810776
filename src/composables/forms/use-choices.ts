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
  anyCode?: Code
  exclusive?: Code[]
  multiple?: boolean | number
  canDeselect?: boolean
  defaultCodes?: Code[]
}

export type Choices<Code = string | number> = ReturnType<typeof useChoices<Code>>

/**
 * Manages which options of a list are selected, for example in one category of a filter sheet. By default the user can
 * select one option: a tap on another option replaces it, and a second tap has no effect. These settings change that:
 * - `multiple`: the user can select several options. A number is the maximum.
 * - `canDeselect`: whether a second tap deselects an option; by default only with `multiple`.
 * - `anyCode`: the code of the option 不限, which stands for no filter. It can't be combined with other options:
 *   selecting it deselects them.
 * - `exclusive`: the codes of further options that can't be combined with others.
 * - `defaultCodes`: the codes that are selected at first, and again whenever the user has deselected all options; none
 *   by default.
 *
 * Returns
 * - `choose(code)`, which selects or deselects an option: call it after each tap. It returns false, and selects
 *   nothing, if the maximum is already selected;
 * - `isChosen(code)`, which returns whether an option is selected;
 * - `isExclusive(code)`, which returns whether an option can't be combined with others;
 * - `selectedOf(rows)`, which returns the selected rows in the order of `rows`, without 不限;
 * - `isFiltering`, a ref that is true if any option except 不限 is selected;
 * - `set(codes)`, which replaces the selection, for example by the page's active filter. It leaves out codes that can't
 *   be combined with the first one. `set([])` selects the `defaultCodes`;
 * - `clear()`, which selects the `defaultCodes`.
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
    isExclusive,
    isFiltering: computed(() => chosen.value.some(isFilter)),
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
    set([first, ...others]: Code[]) {
      if (first === undefined) chosen.value = defaultCodes
      else chosen.value = [first, ...(isExclusive(first) ? [] : others.filter((code) => !isExclusive(code)))]
    },
    clear: () => void (chosen.value = defaultCodes),
    selectedOf: <Row extends { code: Code }>(rows: readonly Row[]): Row[] =>
      rows.filter(({ code }) => isFilter(code) && isChosen(code)),
  }
}
