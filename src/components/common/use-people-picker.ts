import { ref, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/**
 * A people picker is a small stack of pages: its entry, the company's directory, and a list of people on top.
 * They share the people chosen so far through storage; whichever page answers, all of them close.
 */
export function usePeoplePicker<Person extends { userId: string }>(step: 'entry' | 'directory' | 'list') {
  const phone = usePhone()
  const { utils } = useShared()
  const answers = phone.channel('addperson')
  const steps = phone.channel('backNotice')

  /** newest first, everybody once */
  const checkedUserList = ref([]) as Ref<Person[]>
  const others = (userId: string) => checkedUserList.value.filter((person) => person.userId !== userId)

  function save(people: Person[]) {
    checkedUserList.value = people
    void phone.storage.write('checkedUserList', JSON.stringify(people))
  }

  if (step !== 'list') {
    steps.listen(({ data }) => {
      if (data !== 'finish') return
      if (step === 'directory') steps.post('finish')
      utils.popNoAnim()
    })
  }

  return {
    checkedUserList,
    async read() {
      const stored = await utils.read<Person[]>('checkedUserList')
      if (Array.isArray(stored)) checkedUserList.value = stored
    },
    find: (userId: string) => checkedUserList.value.find((person) => person.userId === userId),
    add: (person: Person) => save([person, ...others(person.userId)]),
    remove: (userId: string) => save(others(userId)),
    /** makes this the whole choice */
    choose: save,
    /** Tells the opener and closes the picker; an outcome that nobody waits for stays untold. */
    answer(message: Person[] | 'success' | 'fail' | undefined) {
      if (message) answers.post(message)
      if (step === 'entry') return utils.pop()
      steps.post('finish')
      utils.popNoAnim()
    },
    /** Goes back to the page beneath without an answer. */
    back() {
      if (step === 'list') steps.post('')
      utils.pop()
    },
  }
}
