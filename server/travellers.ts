// The people for whom a user can book: colleagues and other passengers.
import { TravellerType } from '#domain/codes/flights'
import { IdentityType } from '#domain/codes/people'
import type { Traveller } from '#domain/records/flight'
import type { BookablePerson } from '#domain/records/traveller'
import { limits } from '#domain/rules/limits'
import { removeInvisible } from '#domain/typed-texts'
import { byLetter } from './contacts'
import { hasRow } from './numbers'
import { defineHandlers, type Body } from './operations'
import { documentsOf } from './org'
import { ApiError, apiError, done, ok, pageOf } from './responses'
import { bookingItemOf, verdict } from './standards'
import type { Employee, Tables } from './tables'

export type OwnedTraveller = Traveller & { ownerId: string }

/**
 * Puts the employees `userIds` at the top of the user's frequent travellers, in the given order. The user's other
 * frequent travellers stay below. Ignores `""`, the id of passengers who aren't employees. Call it after a booking.
 */
export function addFrequentTravellers(tables: Tables, user: Employee, userIds: string[]): void {
  const earlier = tables.frequent.get(user.userId) ?? []
  tables.frequent.set(user.userId, [...new Set([...userIds, ...earlier])].filter(Boolean))
}

export const travellers = defineHandlers(({ tables, org }) => {
  const toBookablePerson = (employee: Employee, body: Body<'queryAllByApp'>): BookablePerson => {
    const { userId, userName, idCard, mobile, birthday, documentType, sex, orgMsg, firstLetter } = employee
    return {
      userId,
      userName,
      idCard,
      mobile,
      birthday,
      documentType,
      sex,
      orgMsg,
      firstLetter,
      orgName: org.company(employee.orgId).orgName,
      deptName: employee.dept?.deptName ?? '',
      entUserCertificateList: documentsOf(employee),
      ...verdict(userId, { ...bookingItemOf(body), cityCode: body.text('cityCode') }),
    }
  }

  function matching(people: Employee[], body: Body<'queryAllByApp'>): Employee[] {
    const name = body.text('userName').trim()
    const isWithin = org.departmentFilter(body.text('deptId'))
    return people.filter((person) => person.userName.includes(name) && isWithin(person))
  }

  return {
    queryFrequentContacts({ user, body }) {
      const people = (tables.frequent.get(user.userId) ?? []).flatMap((userId) => org.staff(userId) ?? [])
      return ok(matching(people, body).map((employee) => toBookablePerson(employee, body)))
    },

    queryAllByApp({ user, body }) {
      const colleagues = tables.staff.filter(({ orgId }) => orgId === user.orgId)
      const rows = byLetter(matching(colleagues, body), ({ userName }) => userName)
      return ok(pageOf(body, rows, 20).items.map((employee) => toBookablePerson(employee, body)))
    },

    flyQueryPerson: ({ user }) =>
      ok(
        tables.travellers
          .filter(({ ownerId }) => ownerId === user.userId)
          .map(({ ownerId: _ownerId, ...traveller }) => traveller),
      ),

    flyAddPerson({ user, body }) {
      const name = removeInvisible(body.text('name', limits.personName)).trim()
      const identityNo = body.text('identityNo').trim()
      const phone = body.text('phone').trim()
      if (!name) throw new ApiError('请输入姓名')
      if (!/^[0-9a-z]{5,30}$/i.test(identityNo)) throw new ApiError('证件号码格式不正确')
      if (!/^\d{11}$/.test(phone)) throw new ApiError('手机号码格式不正确')
      const typeCode = body.number('type') ?? TravellerType.adult
      const type = Object.values(TravellerType).find((code) => code === typeCode)
      if (type === undefined) throw apiError('badRequest')
      const identityType = body.code('identityType', IdentityType)
      const traveller = { ownerId: user.userId, name, type, identityType, identityNo, phone } as const
      if (!hasRow(tables.travellers, traveller)) tables.travellers.push(traveller)
      return done()
    },
  }
})
