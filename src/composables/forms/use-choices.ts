import { computed, shallowRef } from 'vue'

/** One row or tile that can be chosen. */
export interface Choice<Code = string | number> {
  code: Code
  name: string
  /** what it is about, in a column of its own */
  label?: string
  /** a picture before the name */
  img?: string
}

interface Rules<Code> {
  /** the row 不限: it holds alone and narrows nothing */
  anyCode?: Code
  /** others that hold only alone */
  exclusive?: Code[]
  /** several can hold together, at most so many */
  multiple?: boolean | number
  /** a second tap takes the choice back, as it always does among several */
  canDeselect?: boolean
  /** what holds while nothing else does */
  defaultCodes?: Code[]
}

export type Choices<Code = string | number> = ReturnType<typeof useChoices<Code>>

/** What is chosen in one list of a sheet. It outlives the sheet's closing. */
export function useChoices<Code>({
  anyCode,
  exclusive = [],
  multiple = false,
  canDeselect = !!multiple,
  defaultCodes = [],
}: Rules<Code> = {}) {
  const chosen = shallowRef<readonly Code[]>(defaultCodes)
  const isReal = (code: Code) => anyCode === undefined || code !== anyCode
  const isAlone = (code: Code) => !multiple || !isReal(code) || exclusive.includes(code)
  const isChosen = (code: Code) => chosen.value.includes(code)

  return {
    isChosen,
    isAlone,
    /** something is chosen that narrows the list: its category shows a dot */
    isFiltering: computed(() => chosen.value.some(isReal)),
    /** False where there is no room for one more. */
    choose(code: Code): boolean {
      if (isChosen(code)) {
        if (canDeselect) chosen.value = chosen.value.filter((other) => other !== code)
        if (!chosen.value.length) chosen.value = defaultCodes
        return true
      }
      const kept = isAlone(code) ? [] : chosen.value.filter((other) => !isAlone(other))
      if (typeof multiple === 'number' && kept.length >= multiple) return false
      chosen.value = [...kept, code]
      return true
    },
    /** Takes over what the page has in force. The first one tells which of the others can hold with it. */
    set([first, ...others]: Code[]) {
      if (first === undefined) chosen.value = defaultCodes
      else chosen.value = [first, ...(isAlone(first) ? [] : others.filter((code) => !isAlone(code)))]
    },
    clear: () => void (chosen.value = defaultCodes),
    /** The chosen rows in their own order, without 不限. */
    selectedOf: <Row extends { code: Code }>(rows: readonly Row[]): Row[] =>
      rows.filter(({ code }) => isReal(code) && isChosen(code)),
  }
}
