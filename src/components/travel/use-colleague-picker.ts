import { ref } from 'vue'
import { usePhone } from '@/phone'
import { isOneOf, lookUp } from '#domain/codes/code'
import { Flag } from '#domain/codes/flags'
import type { PassedLine } from '#domain/records/line'
import type { ColleagueRecord } from '#domain/records/shared'
import type { StaffRow } from '#domain/records/staff'
import { RecordSource } from '@/between-pages/consumption'
import { usePeoplePicker, type PickerStep } from '@/composables/forms/use-people-picker'
import { useSelection } from '@/composables/lists/use-selection'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { unknownOutcomeText, useServerAction } from '@/composables/sending/use-server-action'
import { usePageParams, useShared } from '@/shared'
import { tones } from '@/shared/tones'

export type Colleague = Pick<StaffRow, 'userId' | 'userName' | 'orgMsg'>

interface Purpose {
  title: string
  /** the text of the button that submits the choice, such as 完成 */
  action: string
  /** the error if nobody is chosen when the user submits */
  noneChosen: string
  /** whether the user chooses exactly one person */
  single?: boolean
  /** the error if users choose themselves */
  notMe?: string
}
const purposes: Record<string, Purpose> = {
  replaceReim: {
    title: '找人代报销',
    action: '发送',
    noneChosen: '请先选择代报销人',
    single: true,
    notMe: '不能添加自己为代报销人',
  },
  applyUser: { title: '添加申请人', action: '完成', noneChosen: '请先选择申请人', single: true },
  consume: { title: '添加消费者', action: '完成', noneChosen: '请先选择消费者' },
}
const companions: Purpose = { title: '添加同行人', action: '完成', noneChosen: '请先选择同行人' }

/**
 * Returns the state and the functions of one page of the colleague picker. In this picker the user chooses colleagues
 * for a form, or one colleague who is to claim the user's consumption records (代报销). Pass the returned object to the
 * widget `picker-head`, which shows the chosen people and a button.
 */
export function useColleaguePicker(step: PickerStep) {
  const { api, utils } = useShared()
  const {
    type,
    me,
    from,
    purpose: wanted,
    choice,
    lines,
  } = usePageParams('components/travel/common-user', 'components/travel/org', 'components/travel/user-list')
  const params = { type, me, from, purpose: wanted, choice, lines }
  const runAction = useServerAction()
  const changes = usePhone().channel('changedRow')
  const selection = useSelection()
  const picker = usePeoplePicker<ColleagueRecord>(step, 'components/travel', params)
  const { checkedUserList } = picker
  const purpose = lookUp(purposes, params.purpose) ?? lookUp(purposes, params.type) ?? companions
  const notMe = purpose.single || params.me !== Flag.yes ? purpose.notMe : '不能添加自己为同行人'
  const [off, on] = purpose.single
    ? ['assets:redio_check_no.png', 'assets:redio_check_yes.png']
    : ['assets:check_normal.png', 'assets:item_checked.png']

  let userId: string | undefined
  /** the ids of the chosen people whose ticks are hidden */
  const unticked = ref(new Set<string>())
  const isTicked = (person: Colleague) => !!picker.find(person.userId) && !unticked.value.has(person.userId)

  /** Puts the ids of the consumption records that the user delegates into `params.lines`. */
  async function readLines(): Promise<void> {
    if (lines && (await picker.isOpenedByPage())) return
    const chosen = await utils.read('consume')
    params.lines = Array.isArray(chosen) ? chosen.flatMap(({ lineId }) => lineId || []).join() : ''
  }
  const linesRead = wanted === 'replaceReim' ? readLines() : undefined

  const onReplaceReim = async () => {
    const applyBy = checkedUserList.value[0]!.userId
    await linesRead
    const lineIds = params.lines.split(',').filter(Boolean)
    selection.set(lineIds.map((lineId) => ({ lineId }) as PassedLine))
    const delegate = () => api.requestSilently('replaceReim', { lineIds, applyBy })
    // `check` deselects the records that were delegated. If no record is left, the delegation has succeeded.
    const isDone = async () =>
      isOneOf(await selection.check([]), 'data', 'empty') ? !selection.selected.value.length : undefined
    const response = await runAction(delegate, {
      msg: '正在发送，请稍候',
      isDone,
      unknownOutcome: unknownOutcomeText('消费记录'),
    })
    for (const lineId of lineIds) changes.post(lineId)
    if (response) {
      // The user can't claim the delegated records any more, so deselect them.
      await utils.write('consume', [])
      utils.toast('发送成功')
    }
    picker.sendResult(response ? 'success' : 'fail')
  }

  return {
    ...picker,
    ...purpose,
    /** the page parameters that all pages of the picker share */
    params,
    /** Returns the picture for a person's row, with or without a tick. */
    mark: (person: Colleague) => (isTicked(person) ? on : off),
    /**
     * Reads the id of the signed-in user. Call it before you load a list of people. If it resolves to undefined, the id
     * isn't stored yet: offer a retry instead of the list.
     */
    async readUser(): Promise<string | undefined> {
      userId = (await utils.read('userInfo'))?.userId
      return userId
    },
    /**
     * Hides the user's own tick if users can't choose themselves, and all ticks if the form is a new consumption record
     * for a claim. People whose ticks are hidden stay chosen. Call it when people have loaded from the server.
     */
    hideTicks() {
      const chosen = checkedUserList.value.map((person) => person.userId)
      const isMe = (id: string) => params.me === Flag.yes && id === userId
      unticked.value = new Set(
        purpose.single ? [] : chosen.filter((id) => params.from === RecordSource.form || isMe(id)),
      )
    },
    /** Shows the hidden ticks again. Call it when the list shows more people without a new request. */
    showTicks: () => unticked.value.clear(),
    /**
     * Chooses the person whose row was tapped, or removes them if the row has a tick. If users can't choose themselves,
     * a tap on their own row only shows a toast.
     */
    onItemClick(person: Colleague) {
      if (isTicked(person)) return picker.remove(person.userId)
      if (notMe && person.userId === userId) return utils.toast(notMe)
      unticked.value.delete(person.userId)
      const { userName, orgMsg } = person
      const row = { userId: person.userId, userName, orgMsg, selected: true, check: on, color: tones.quiet }
      if (purpose.single) picker.replaceAll([row])
      else picker.add(row)
    },
    /**
     * Sends the chosen people to the form, or delegates the records to the chosen colleague. Then closes the picker,
     * even if the delegation has failed: a toast says why. If nobody is chosen, only shows a toast.
     */
    onSubmit: ignoreWhileRunning(async () => {
      if (!checkedUserList.value.length) utils.toast(purpose.noneChosen)
      else if (params.purpose === 'replaceReim') await onReplaceReim()
      else picker.sendResult(checkedUserList.value)
    }),
  }
}
