import { onScopeDispose, ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ColleagueRecord, type PassengerRecord } from '@/shared'
import { Flag } from '@/shared/codes/flags'
import type { OrgNode } from '@/shared/records/org'
import type { LinkTo } from '@/shared/tables'

/** A chosen person. Passengers and hotel guests have a `name`, colleagues a `userName`. */
interface Chosen {
  userId: string
  name?: string
  recentCheckedBg?: string
  userName?: string
}

/** The data and functions for the top of a people picker: its title bar, search field and chosen people. */
export interface PeoplePicker {
  title: string
  /** label of the submit button, which appears once a person is chosen */
  action: string
  checkedUserList: Ref<Chosen[]>
  remove: (userId: string) => void
  search: () => void
  back: () => void
  onSubmit: () => void
}

/**
 * Returns the storage key of the people who are chosen in one picker: `checkedUserList.k1` if the picker's id is "k1".
 */
const keyOf = (choice: string): string => `checkedUserList${choice && `.${choice}`}`

type Entry = 'components/personal/common-user' | 'components/travel/common-user'

/**
 * Returns a function that opens a people picker: `openPicker(people, path, params)`.
 * - `people` are chosen at first.
 * - `path` is the first page of the picker: `components/personal/common-user` for passengers and hotel guests,
 *   `components/travel/common-user` for colleagues.
 * - `params` are the parameters of this page. The function itself adds the parameter `choice`.
 *
 * The function resolves to true once the picker is open. It resolves to false, without a message to the user, if
 * `people` can't be stored: the picker then doesn't open. The user's choice arrives later: receive it with
 * `usePageResult('addperson', path, …)`.
 */
export function useOpenPicker() {
  const { utils } = useShared()
  const open = utils.openWith as (key: string, people: unknown, ...page: [string, object]) => Promise<boolean>
  return <Picker extends Entry>(
    people: readonly (PassengerRecord | ColleagueRecord)[],
    ...[picker, params]: LinkTo<Picker>
  ): Promise<boolean> => {
    // Each picker gets its own id, and with it a storage key of its own. Browser windows share the storage, and would
    // otherwise mix up their people.
    const choice = `${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
    return open(keyOf(choice), people, picker, { ...params, choice })
  }
}

/**
 * Returns the state and the functions that the pages of a people picker share. Pages call `usePassengerPicker` or
 * `useColleaguePicker`, which are built on this.
 *
 * A picker has three pages in `folder`: its first page `common-user`, the company's directory `org`, and the list of
 * people `user-list`. `step` is the page that makes the call: "entry", "directory" or "list". `params` are the page
 * parameters that all three pages share. The parameter `choice` is the picker's id.
 *
 * The returned object has these fields:
 * - `checkedUserList`, a ref, has the chosen people, the latest first.
 * - `read()` updates `checkedUserList` from the phone's storage, which the three pages share. Call it each time the
 *   page appears. Before the first call the list is `[]`.
 * - `add(person)`, `remove(userId)` and `replaceAll(people)` change and store the chosen people. `find(userId)` returns
 *   the chosen person with this id, or undefined.
 * - `openDirectory()` opens the directory. `openDepartment(unit)` opens the list with the people of a department.
 *   `search()` opens the list with the cursor in the search field.
 * - `sendResult(people)` sends the people to the form, and closes all pages of the picker. `sendResult(undefined)` only
 *   closes the pages. `sendResult('success')` and `sendResult('fail')` tell the form whether the user's records were
 *   delegated to the chosen colleague.
 * - `back()` closes this page, and sends nothing to the form.
 */
export function usePeoplePicker<Person extends PassengerRecord | ColleagueRecord>(
  step: 'entry' | 'directory' | 'list',
  folder: 'components/personal' | 'components/travel',
  params: Record<string, string> & { choice: string },
) {
  const phone = usePhone()
  const { utils } = useShared()
  const results = phone.channel('addperson')
  const steps = phone.channel('backNotice')
  const key = keyOf(params.choice)
  if (step === 'entry' && params.choice) onScopeDispose(() => void utils.remove(key))

  const checkedUserList = ref([]) as Ref<Person[]>
  const others = (userId: string) => checkedUserList.value.filter((person) => person.userId !== userId)

  function save(people: Person[]) {
    checkedUserList.value = people
    // When a picker closes, it removes the stored people: don't store them again after that.
    if (phone.alive()) void utils.write(key, people)
  }

  function back() {
    if (step === 'list') steps.post('')
    utils.pop()
  }

  if (step === 'list') phone.on('back', back)
  else
    steps.listen(({ data }) => {
      if (data !== 'finish') return
      if (step === 'directory') steps.post('finish')
      utils.popNoAnim()
    })

  return {
    checkedUserList,
    async read() {
      const stored = await utils.read(key)
      // The cast is safe: the form that opened the picker has stored people of this type.
      if (Array.isArray(stored)) checkedUserList.value = stored as Person[]
    },
    find: (userId: string) => checkedUserList.value.find((person) => person.userId === userId),
    add: (person: Person) => save([person, ...others(person.userId)]),
    remove: (userId: string) => save(others(userId)),
    replaceAll: save,
    search: () => utils.open(`${folder}/user-list`, { ...params, isSearch: Flag.yes }),
    openDirectory: () => utils.open(`${folder}/org`, params),
    openDepartment: (unit: OrgNode) =>
      utils.openWith('orgData', unit, `${folder}/user-list`, { ...params, deptId: unit.id }),
    sendResult(message: Person[] | 'success' | 'fail' | undefined) {
      if (message) results.post(message)
      if (step === 'entry') return utils.pop()
      steps.post('finish')
      utils.popNoAnim()
    },
    back,
  }
}
