import { onScopeDispose, ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ColleagueRecord, type PassengerRecord } from '@/shared'
import { Flag } from '@/shared/codes/flags'
import type { OrgNode } from '@/shared/records/org'
import type { LinkTo } from '@/shared/tables'

interface Chosen {
  userId: string
  /** the name of a passenger or guest */
  name?: string
  recentCheckedBg?: string
  /** the name of a colleague */
  userName?: string
}

/** The part of a people picker that the widget `picker-head` uses. */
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

/** Returns the storage key of the people chosen in one picker. `choice` is the id of this picker. */
const keyOf = (choice: string): string => `checkedUserList${choice && `.${choice}`}`

type Entry = 'components/personal/common-user' | 'components/travel/common-user'

/**
 * Returns a function that opens a people picker: `openPicker(people, path, params)`. `people` are chosen at first, and
 * `path` is the picker's first page. The function resolves to false if the picker can't be opened. It doesn't wait for
 * the user's choice: receive that with `usePageResult('addperson', path, …)`.
 *
 * Each picker has a storage key of its own, so that windows don't mix up their people.
 */
export function useOpenPicker() {
  const { utils } = useShared()
  const open = utils.openWith as (key: string, people: unknown, ...page: [string, object]) => Promise<boolean>
  return <Picker extends Entry>(
    people: readonly (PassengerRecord | ColleagueRecord)[],
    ...[picker, params]: LinkTo<Picker>
  ): Promise<boolean> => {
    const choice = `${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
    return open(keyOf(choice), people, picker, { ...params, choice })
  }
}

/**
 * Returns the state and the functions that the pages of a people picker share. A picker has three pages in `folder`:
 * its first page `common-user` ("entry"), the company's directory `org`, and the list of people `user-list`. `step`
 * says which of these pages makes the call. `params` are the parameters that this page passes on to the others. One of
 * them is `choice`, the id of this picker, which the page has received as a parameter itself.
 * - `checkedUserList`, a ref, has the chosen people. The pages share them through storage: call `read` when the page
 *   appears. Until then the ref has `[]`.
 * - `add(person)`, `remove(userId)` and `replaceAll(people)` change and store the chosen people. `find(userId)` returns
 *   one of them, or undefined.
 * - `openDirectory` opens the directory. `search` and `openDepartment(unit)` open the list of people: for a search, or
 *   with the people of a department.
 * - `sendResult(people)` sends the people to the form and closes all pages of the picker. If the picker itself has sent
 *   a request, pass "success" or "fail" instead. With undefined it only closes the pages.
 * - `back` closes this page without a result.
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

  /** the chosen people, the latest first, without duplicates */
  const checkedUserList = ref([]) as Ref<Person[]>
  const others = (userId: string) => checkedUserList.value.filter((person) => person.userId !== userId)

  function save(people: Person[]) {
    checkedUserList.value = people
    // A closed picker has removed the stored people: don't write them again.
    if (phone.alive()) void utils.write(key, people)
  }

  /** Closes this page without a result. */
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
    /** Reads the people chosen so far from the storage that the pages of the picker share. */
    async read() {
      const stored = await utils.read(key)
      // The stored people have this type, because the form that opened the picker has written them.
      if (Array.isArray(stored)) checkedUserList.value = stored as Person[]
    },
    find: (userId: string) => checkedUserList.value.find((person) => person.userId === userId),
    add: (person: Person) => save([person, ...others(person.userId)]),
    remove: (userId: string) => save(others(userId)),
    replaceAll: save,
    search: () => utils.open(`${folder}/user-list`, { ...params, isSearch: Flag.yes }),
    openDirectory: () => utils.open(`${folder}/org`, params),
    /** Opens the list of a department's people. */
    openDepartment: (unit: OrgNode) =>
      utils.openWith('orgData', unit, `${folder}/user-list`, { ...params, deptId: unit.id }),
    /**
     * Sends the result to the form and closes all pages of the picker. The result is the list of chosen people, or
     * "success" or "fail" if the picker itself has sent a request. With undefined it only closes the pages.
     */
    sendResult(message: Person[] | 'success' | 'fail' | undefined) {
      if (message) results.post(message)
      if (step === 'entry') return utils.pop()
      steps.post('finish')
      utils.popNoAnim()
    },
    back,
  }
}
