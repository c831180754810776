// People, departments and lines in lists, and the order in which lists stand.
import type { ColleagueRecord, DeptRefRecord } from '../records/shared'

const unchecked = 'assets:check_normal.png'

/** Exchanges whatever stands in the wrong order. Entries with equal keys can change places. */
function exchangeSort<T>(list: T[], key: (entry: T) => string | number): T[] {
  const rows = list.map((entry) => ({ entry, key: key(entry) }))
  for (let i = 0; i < rows.length - 1; i++) {
    for (let j = i + 1; j < rows.length; j++) {
      if (rows[i]!.key > rows[j]!.key) [rows[i], rows[j]] = [rows[j]!, rows[i]!]
    }
  }
  rows.forEach(({ entry }, place) => (list[place] = entry))
  return list
}

export const lists = {
  bubbleContact: <T extends { firstLetter?: string }>(list: T[]) =>
    exchangeSort(list, (entry) => (entry.firstLetter ?? '').toUpperCase()),
  initRetinus<T extends { relatedNo?: unknown }>(companions: T[]): T[] {
    for (const companion of companions) delete companion.relatedNo
    return [...companions]
  },

  // No page calls these.
  bubbleSort: <T extends { parPrice: number | string }>(list: T[]) =>
    exchangeSort(list, (entry) => Number(entry.parPrice)),
  bubbleSortFly: <T extends { count: number | string }>(list: T[]) =>
    exchangeSort(list, (entry) => Number(entry.count)),
  getFeePart: (list: DeptRefRecord[] | undefined, id: string | number | undefined) =>
    (id && list?.find((entry) => String(entry.id) === String(id))?.name) || '',
  filterReimLines: <T extends { state?: unknown }>(claim: { reimLines?: T[] }) =>
    (claim.reimLines ?? []).filter((line) => line.state && String(line.state) !== '0'),
  addPersons: (staff: { userId: string; realName: string }[]): ColleagueRecord[] =>
    staff.map(({ userId, realName }) => ({ userId, userName: realName, selected: false, check: unchecked })),
  /** Turns the choice of one person; the answer holds him when he is chosen now. */
  handlePersons(people: ColleagueRecord[], index: number): ColleagueRecord[] {
    const person = people[index]
    if (!person) return []
    person.selected = !person.selected
    person.check = person.selected ? 'assets:item_checked.png' : unchecked
    return person.selected ? [person] : []
  },
}
