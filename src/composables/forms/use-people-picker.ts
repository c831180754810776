import { onScopeDispose, ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ColleagueRecord, type PassengerRecord } from '@/shared'
import { Flag } from '@/shared/codes/flags'
import type { OrgNode } from '@/shared/records/org'
import type { LinkTo } from '@/shared/tables'

interface Chosen {
  userId: string
  /** of passengers and guests */
  name?: string
  recentCheckedBg?: string
  /** of colleagues */
  userName?: string
}

/** What `picker-head` shows of a picker, and asks of it. */
export interface PeoplePicker {
  title: string
  /** submits the choice, once there is one */
  action: string
  checkedUserList: Ref<Chosen[]>
  remove: (userId: string) => void
  search: () => void
  back: () => void
  onSubmit: () => void
}

const keyOf = (choice: string): string => `checkedUserList${choice && `.${choice}`}`

type Entry = 'components/personal/common-user' | 'components/travel/common-user'

/**
 * Opens a picker of people with those who are chosen so far. What is chosen there has a name of its own: whatever is
 * chosen in another window meanwhile, this form gets its own people.
 */
export function useOpenPicker() {
  const { utils } = useShared()
  const open = utils.openWith as (key: string, people: unknown, ...page: [string, object]) => Promise<boolean>
  return <Picker extends Entry>(
    people: readonly (PassengerRecord | ColleagueRecord)[],
    ...[picker, given]: LinkTo<Picker>
  ): Promise<boolean> => {
    const choice = `${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
    return open(keyOf(choice), people, picker, { ...given, choice })
  }
}

/**
 * A people picker is a small stack of pages in one folder: its entry, the company's directory, and a list of
 * people on top. They share the people chosen so far through storage, and what they were given through their
 * addresses; whichever page answers, all of them close.
 */
export function usePeoplePicker<Person extends PassengerRecord | ColleagueRecord>(
  step: 'entry' | 'directory' | 'list',
  folder: 'components/personal' | 'components/travel',
  given: Record<string, string> & { choice: string },
) {
  const phone = usePhone()
  const { utils } = useShared()
  const answers = phone.channel('addperson')
  const steps = phone.channel('backNotice')
  const key = keyOf(given.choice)
  if (step === 'entry' && given.choice) onScopeDispose(() => void utils.remove(key))

  /** newest first, everybody once */
  const checkedUserList = ref([]) as Ref<Person[]>
  const others = (userId: string) => checkedUserList.value.filter((person) => person.userId !== userId)

  function save(people: Person[]) {
    checkedUserList.value = people
    // A picker that has closed leaves nothing behind.
    if (phone.alive()) void utils.write(key, people)
  }

  /** Goes back to the page beneath without an answer. */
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
      // Whoever opened the picker has written people of its own kind.
      if (Array.isArray(stored)) checkedUserList.value = stored as Person[]
    },
    find: (userId: string) => checkedUserList.value.find((person) => person.userId === userId),
    add: (person: Person) => save([person, ...others(person.userId)]),
    remove: (userId: string) => save(others(userId)),
    /** makes this the whole choice */
    choose: save,
    search: () => utils.open(`${folder}/user-list`, { ...given, isSearch: Flag.yes }),
    openDirectory: () => utils.open(`${folder}/org`, given),
    /** Opens the list of a department's people. */
    openDepartment: (unit: OrgNode) =>
      utils.openWith('orgData', unit, `${folder}/user-list`, { ...given, deptId: unit.id }),
    /** Tells the opener and closes the picker; an outcome that nobody waits for stays untold. */
    sendResult(message: Person[] | 'success' | 'fail' | undefined) {
      if (message) answers.post(message)
      if (step === 'entry') return utils.pop()
      steps.post('finish')
      utils.popNoAnim()
    },
    back,
  }
}
