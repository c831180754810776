// Lists of people, departments and claim lines: how they are sorted, searched and selected.
import type { ColleagueRecord } from '#domain/records/shared'
import type { DeptRefRecord } from '@/between-pages/home'

const unchecked = 'assets:check_normal.png'

/**
 * Sorts a list in place and returns it. Don't replace this function by `.sort()`: it has to put entries with equal keys
 * in exactly this order, in which B1, B2, A becomes A, B2, B1.
 */
function exchangeSort<T>(list: T[], key: (entry: T) => string | number): T[] {
  const rows = list.map((entry) => ({ entry, key: key(entry) }))
  for (let i = 0; i < rows.length - 1; i++) {
    for (let j = i + 1; j < rows.length; j++) {
      if (rows[i]!.key > rows[j]!.key) [rows[i], rows[j]] = [rows[j]!, rows[i]!]
    }
  }
  rows.forEach(({ entry }, index) => (list[index] = entry))
  return list
}

export const lists = {
  /** Sorts a list of contacts by their first letter. Changes the list itself, and returns it. */
  bubbleContact: <T extends { firstLetter?: string }>(list: T[]) =>
    exchangeSort(list, (entry) => (entry.firstLetter ?? '').toUpperCase()),
  /**
   * Prepares the companions of a rejected loan for a new loan: removes the old loan's number (`relatedNo`) from each
   * companion. Returns the companions in a new list.
   */
  initRetinus<T extends { relatedNo?: unknown }>(companions: T[]): T[] {
    for (const companion of companions) delete companion.relatedNo
    return [...companions]
  },

  // No page calls the functions below.
  /** Sorts a list by `parPrice`, the lowest price first. Changes the list itself, and returns it. */
  bubbleSort: <T extends { parPrice: number | string }>(list: T[]) =>
    exchangeSort(list, (entry) => Number(entry.parPrice)),
  /** Sorts a list by `count`, the lowest first. Changes the list itself, and returns it. */
  bubbleSortFly: <T extends { count: number | string }>(list: T[]) =>
    exchangeSort(list, (entry) => Number(entry.count)),
  /** Returns the name of the cost department with this id, "" if the list doesn't have it. */
  getFeePart: (list: DeptRefRecord[] | undefined, id: string | number | undefined) =>
    (id && list?.find((entry) => String(entry.id) === String(id))?.name) || '',
  /** Returns the lines of a claim that have a `state` other than "0". */
  filterReimLines: <T extends { state?: unknown }>(claim: { reimLines?: T[] }) =>
    (claim.reimLines ?? []).filter((line) => line.state && String(line.state) !== '0'),
  /** Converts employees to the rows of a people picker, in which nobody is selected. */
  addPersons: (staff: { userId: string; realName: string }[]): ColleagueRecord[] =>
    staff.map(({ userId, realName }) => ({ userId, userName: realName, selected: false, check: unchecked })),
  /** Selects or deselects the person at `index`. Returns `[person]` after selecting, `[]` after deselecting. */
  handlePersons(people: ColleagueRecord[], index: number): ColleagueRecord[] {
    const person = people[index]
    if (!person) return []
    person.selected = !person.selected
    person.check = person.selected ? 'assets:item_checked.png' : unchecked
    return person.selected ? [person] : []
  },
}
