import { ref } from 'vue'
import { usePeoplePicker } from '@/composables/forms/use-people-picker'
import { useSelection } from '@/composables/lists/use-selection'
import { once } from '@/composables/sending/once'
import { unsureText, useSending } from '@/composables/sending/use-sending'
import { useGiven, useShared, type ColleagueRecord } from '@/shared'
import { isOneOf, lookUp } from '@/shared/codes/code'
import { Flag } from '@/shared/codes/flags'
import type { HandedLine } from '@/shared/records/line'
import type { StaffRow } from '@/shared/records/staff'
import { RecordRoad } from '@/shared/tables/consumption'
import { tones } from '@/shared/tones'

export type Colleague = Pick<StaffRow, 'userId' | 'userName' | 'orgMsg'>

interface Purpose {
  title: string
  /** what submits the choice */
  action: string
  /** said when nobody is chosen */
  nobody: string
  /** exactly one person is wanted */
  single?: boolean
  /** said to a user who chooses himself */
  notMe?: string
}
const purposes: Record<string, Purpose> = {
  replaceReim: {
    title: '找人代报销',
    action: '发送',
    nobody: '请先选择代报销人',
    single: true,
    notMe: '不能添加自己为代报销人',
  },
  applyUser: { title: '添加申请人', action: '完成', nobody: '请先选择申请人', single: true },
  consume: { title: '添加消费者', action: '完成', nobody: '请先选择消费者' },
}
const companions: Purpose = { title: '添加同行人', action: '完成', nobody: '请先选择同行人' }

/** Chooses colleagues for a form, or the one who is to claim the user's consumption records. */
export function useColleaguePicker(step: 'entry' | 'directory' | 'list') {
  const { api, utils } = useShared()
  const {
    type,
    me,
    from,
    purpose: wanted,
    choice,
    lines,
  } = useGiven('components/travel/common-user', 'components/travel/org', 'components/travel/user-list')
  const given = { type, me, from, purpose: wanted, choice, lines }
  const send = useSending()
  const own = useSelection()
  const picker = usePeoplePicker<ColleagueRecord>(step, 'components/travel', given)
  const { checkedUserList } = picker
  const purpose = lookUp(purposes, given.purpose) ?? lookUp(purposes, given.type) ?? companions
  const notMe = purpose.single || given.me !== Flag.yes ? purpose.notMe : '不能添加自己为同行人'
  const [off, on] = purpose.single
    ? ['assets:redio_check_no.png', 'assets:redio_check_yes.png']
    : ['assets:check_normal.png', 'assets:item_checked.png']

  let userId: string | undefined
  /** chosen, but drawn unticked for now */
  const unticked = ref(new Set<string>())
  const isTicked = (person: Colleague) => !!picker.find(person.userId) && !unticked.value.has(person.userId)

  /** The records that are handed over are those that were chosen when the picker began, on each of its pages. */
  async function readLines(): Promise<void> {
    const chosen = await utils.read('consume')
    if (Array.isArray(chosen)) given.lines = chosen.flatMap(({ lineId }) => lineId || []).join()
  }
  const linesRead = wanted === 'replaceReim' && !lines ? readLines() : undefined

  const onReplaceReim = async () => {
    const applyBy = checkedUserList.value[0]!.userId
    await linesRead
    const lineIds = given.lines.split(',').filter(Boolean)
    own.set(lineIds.map((lineId) => ({ lineId }) as HandedLine))
    const handOver = () => api.send('replaceReim', { lineIds, applyBy })
    /** Records that were given away aren't his any more. */
    const isDone = async () =>
      isOneOf(await own.check([]), 'told', 'nothing') ? !own.selected.value.length : undefined
    const answer = await send(handOver, {
      msg: '正在发送，请稍候',
      isDone,
      unsure: unsureText('消费记录'),
    })
    if (answer) {
      // What was given away can't be claimed any more, whoever reads the choice next.
      await utils.write('consume', [])
      utils.toast('发送成功')
    }
    picker.answer(given.from === RecordRoad.invoice ? undefined : answer ? 'success' : 'fail')
  }

  return {
    ...picker,
    ...purpose,
    given,
    mark: (person: Colleague) => (isTicked(person) ? on : off),
    /** The signed-in user; without him no list is loaded. */
    async readUser(): Promise<string | undefined> {
      userId = (await utils.read('userInfo'))?.userId
      return userId
    },
    /** To be called when rows have come from the server: some chosen people start unticked. */
    startTicks() {
      const chosen = checkedUserList.value.map((person) => person.userId)
      const isMe = (id: string) => given.me === Flag.yes && id === userId
      unticked.value = new Set(
        purpose.single ? [] : chosen.filter((id) => given.from === RecordRoad.form || isMe(id)),
      )
    },
    refreshTicks: () => unticked.value.clear(),
    onItemClick(person: Colleague) {
      if (isTicked(person)) return picker.remove(person.userId)
      if (notMe && person.userId === userId) return utils.toast(notMe)
      unticked.value.delete(person.userId)
      const { userName, orgMsg } = person
      const row = { userId: person.userId, userName, orgMsg, selected: true, check: on, color: tones.quiet }
      if (purpose.single) picker.choose([row])
      else picker.add(row)
    },
    onSubmit: once(async () => {
      if (!checkedUserList.value.length) utils.toast(purpose.nobody)
      else if (given.purpose === 'replaceReim') await onReplaceReim()
      else picker.answer(checkedUserList.value)
    }),
  }
}
