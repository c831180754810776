import { usePeoplePicker } from '@/composables/forms/use-people-picker'
import { usePageParams, useShared, type PassengerRecord } from '@/shared'
import { CostKind } from '@/shared/codes/lines'
import { PeopleFor } from '@/shared/codes/pages'
import { StaffState } from '@/shared/codes/people'
import type { OrgNode } from '@/shared/records/org'
import type { BookablePerson } from '@/shared/records/traveller'
import { chosenDocument, markOf, passengerOf, verdictOn } from './passengers'

/**
 * Returns the state and the handlers of one page (`step`) of the picker for passengers or hotel guests. Call `read`
 * when the page appears: it loads the people chosen so far. `refuse` runs when the user taps a person whom the travel
 * standard doesn't allow, and gets the reason.
 */
export function usePassengerPicker(
  step: 'entry' | 'directory' | 'list',
  refuse: (reason: string) => void = () => {},
) {
  const { utils } = useShared()

  /** The booking's data. All pages of the picker get it, so that they show the same verdicts. */
  const { deptId, from, cityCode, price, planeSpace, choice } = usePageParams(
    'components/personal/common-user',
    'components/personal/org',
    'components/personal/user-list',
  )
  const params = { from, cityCode, price, planeSpace, choice }
  const isFlight = params.from === PeopleFor.flight
  const picker = usePeoplePicker<PassengerRecord>(step, 'components/personal', params)

  /** Returns an error if a passenger's data isn't complete enough for a flight. */
  function validate({ idCard, birthday, sex }: BookablePerson): string | undefined {
    if (!isFlight) return undefined
    if (!idCard) return '乘机人必须要有身份证信息'
    return birthday && sex ? undefined : '生日或性别为空，请用户联系系统管理员进行添加'
  }

  /**
   * The document with which each person was chosen, by user id. The stored passenger may have another one: flights are
   * booked with the main document if the server doesn't send the number of the chosen one.
   */
  const chosenDocuments = new Map<string, 0 | 1>()

  return {
    ...picker,
    title: isFlight ? '添加乘机人' : '添加入住人',
    action: '完成',
    /** the query for the people who can be booked */
    query: {
      userName: '',
      reimItem: isFlight ? CostKind.flight : CostKind.stay,
      planeSpace: params.planeSpace,
      cityCode: params.cityCode,
      price: params.price,
      deptId,
      userStatus: StaffState.active,
    },
    markOf: (person: BookablePerson) => markOf(person, !!picker.find(person.userId)),
    documentOf(person: BookablePerson): 0 | 1 | undefined {
      const chosen = picker.find(person.userId)
      return chosen && (chosenDocuments.get(person.userId) ?? chosenDocument(person, chosen))
    },
    onItemClick(person: BookablePerson, document: 0 | 1) {
      if (picker.find(person.userId)) return picker.remove(person.userId)
      const error = validate(person)
      if (error) return utils.toast(error)
      if (verdictOn(person) === 'refused') return refuse(person.overProfMsg)
      chosenDocuments.set(person.userId, document)
      picker.add(passengerOf(person, document, !isFlight))
    },
    openDepartment(unit: OrgNode) {
      const { cityCode, price } = params
      const record = { ...unit, cityCode, price }
      void picker.openDepartment(record)
    },
    onSubmit() {
      const passengers = picker.checkedUserList.value
      if (passengers.length) picker.sendResult(passengers)
      else utils.toast(isFlight ? '请先选择乘机人' : '请先选择入住人')
    },
  }
}
