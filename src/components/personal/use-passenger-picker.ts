import { CostKind } from '#domain/codes/lines'
import { StaffState } from '#domain/codes/people'
import type { OrgNode } from '#domain/records/org'
import type { PassengerRecord } from '#domain/records/shared'
import type { BookablePerson } from '#domain/records/traveller'
import { PeopleFor } from '@/between-pages/codes'
import { usePeoplePicker, type PickerStep } from '@/composables/forms/use-people-picker'
import { usePageParams, useShared } from '@/shared'
import { chosenDocument, markOf, passengerOf, verdictOn } from './passengers'

/**
 * Returns the state and the functions of one page of the picker for passengers and hotel guests. `step` is this page.
 * Pass the returned object to the widget `picker-head`, and call `read` when the page appears.
 *
 * `onRefused` runs when the user taps a person whom the travel standard refuses, and has to show the reason. The person
 * isn't chosen.
 */
export function usePassengerPicker(step: PickerStep, onRefused: (reason: string) => void = () => {}) {
  const { utils } = useShared()

  // The server checks each person's travel standard against `cityCode`, `price` and `planeSpace` (the cabin class).
  const { deptId, from, cityCode, price, planeSpace, choice } = usePageParams(
    'components/personal/common-user',
    'components/personal/org',
    'components/personal/user-list',
  )
  const params = { from, cityCode, price, planeSpace, choice }
  const isFlight = params.from === PeopleFor.flight
  const picker = usePeoplePicker<PassengerRecord>(step, 'components/personal', params)

  function validate({ idCard, birthday, sex }: BookablePerson): string | undefined {
    if (!isFlight) return undefined
    if (!idCard) return '乘机人必须要有身份证信息'
    return birthday && sex ? undefined : '生日或性别为空，请用户联系系统管理员进行添加'
  }

  return {
    ...picker,
    title: isFlight ? '添加乘机人' : '添加入住人',
    action: '完成',
    /** the parameters with which `useBookablePeople` and `useRecentPeople` load people */
    query: {
      userName: '',
      reimItem: isFlight ? CostKind.flight : CostKind.stay,
      planeSpace: params.planeSpace,
      cityCode: params.cityCode,
      price: params.price,
      deptId,
      userStatus: StaffState.active,
    },
    /** Returns the prop `mark` of the widget `passenger-row`. */
    markOf: (person: BookablePerson) => markOf(person, !!picker.find(person.userId)),
    /** Returns the prop `document` of the widget `passenger-row`. */
    documentOf(person: BookablePerson): 0 | 1 | undefined {
      const chosen = picker.find(person.userId)
      return chosen && chosenDocument(person, chosen)
    },
    /**
     * Chooses a person with their main document (0) or their second one (1), or removes the person if they are chosen
     * already. If the person's record lacks data that a flight needs, only shows a toast.
     */
    onItemClick(person: BookablePerson, document: 0 | 1) {
      if (picker.find(person.userId)) return picker.remove(person.userId)
      const error = validate(person)
      if (error) return utils.toast(error)
      if (verdictOn(person) === 'refused') return onRefused(person.overProfMsg)
      picker.add(passengerOf(person, document, !isFlight))
    },
    /** Opens the list with the people of a department. */
    openDepartment(unit: OrgNode) {
      const { cityCode, price } = params
      const record = { ...unit, cityCode, price }
      void picker.openDepartment(record)
    },
    /** Sends the chosen people to the form and closes the picker. If nobody is chosen, only shows a toast. */
    onSubmit() {
      const passengers = picker.checkedUserList.value
      if (passengers.length) picker.sendResult(passengers)
      else utils.toast(isFlight ? '请先选择乘机人' : '请先选择入住人')
    },
  }
}
