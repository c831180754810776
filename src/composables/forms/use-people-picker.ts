import { onScopeDispose, ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { Flag } from '#domain/codes/flags'
import type { OrgNode } from '#domain/records/org'
import type { ColleagueRecord, PassengerRecord } from '#domain/records/shared'
import type { LinkTo } from '@/between-pages'
import { useShared } from '@/shared'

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

const keyOf = (choice: string): string => `checkedUserList${choice && `.${choice}`}`

/** the first page of a people picker: in `personal` for passengers and hotel guests, in `travel` for colleagues */
type Entry = 'components/personal/common-user' | 'components/travel/common-user'

/**
 * Returns a function that opens a people picker: `openPicker(people, picker, params)`. `people` are chosen at first.
 * `picker` is the picker's first page, and `params` are its parameters, without `choice`. Receive the user's choice
 * with `usePageResult('addperson', picker, …)`.
 *
 * The function resolves to true once the picker is open. It resolves to false, without a message to the user, if
 * `people` can't be stored: the picker then doesn't open.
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
 * A page of a people picker: "entry" is its first page `common-user`, "directory" the company's directory `org`, and
 * "list" the list of people `user-list`.
 */
export type PickerStep = 'entry' | 'directory' | 'list'

/**
 * Returns the state and the functions that the pages of a people picker share. Pages call `usePassengerPicker` or
 * `useColleaguePicker`, which are built on this. `step` is the page that makes the call, `folder` has the picker's
 * pages, and `params` are the page parameters that all of them share.
 */
export function usePeoplePicker<Person extends PassengerRecord | ColleagueRecord>(
  step: PickerStep,
  folder: 'components/personal' | 'components/travel',
  params: Record<string, string> & {
    /** the picker's id, which `useOpenPicker` creates */
    choice: string
  },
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
    /**
     * the chosen people, the latest first; `[]` until the first call of `read`. `add`, `remove` and `replaceAll` change
     * and store them.
     */
    checkedUserList,
    /**
     * Updates `checkedUserList` from the phone's storage, which the picker's pages share. Call it each time the page
     * appears.
     */
    async read() {
      const stored = await utils.read(key)
      // The cast is safe: the form that opened the picker has stored people of this type.
      if (Array.isArray(stored)) checkedUserList.value = stored as Person[]
    },
    /** Resolves to false if the picker was opened by a link, which can have any parameters: don't trust them then. */
    isOpenedByPage: async () => !!params.choice && !!(await utils.read(key)),
    /** Returns the chosen person with this id. */
    find: (userId: string) => checkedUserList.value.find((person) => person.userId === userId),
    /** Adds a person at the front of the list. A person who is already chosen moves there. */
    add: (person: Person) => save([person, ...others(person.userId)]),
    remove: (userId: string) => save(others(userId)),
    replaceAll: save,
    /** Opens the list of people with the cursor in the search field. */
    search: () => utils.open(`${folder}/user-list`, { ...params, isSearch: Flag.yes }),
    openDirectory: () => utils.open(`${folder}/org`, params),
    /** Opens the list with the people of a department. */
    openDepartment: (unit: OrgNode) =>
      utils.openWith('orgData', unit, `${folder}/user-list`, { ...params, deptId: unit.id }),
    /**
     * Sends the people to the form, and closes all pages of the picker. "success" and "fail" tell the list of records
     * whether the user's records were delegated to the chosen colleague.
     */
    sendResult(message: Person[] | 'success' | 'fail') {
      results.post(message)
      if (step === 'entry') return utils.pop()
      steps.post('finish')
      utils.popNoAnim()
    },
    /** Closes this page, and sends nothing to the form. */
    back,
  }
}
