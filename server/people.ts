// Profiles, colleagues and the company's structure.
import { assign } from '#domain/assign'
import { readCode } from '#domain/codes/code'
import { Flag } from '#domain/codes/flags'
import { IdentityType, Sex } from '#domain/codes/people'
import type { RequestOf } from '#domain/operations'
import type { OrgNode } from '#domain/records/org'
import type { OwnProfile, Staff } from '#domain/records/staff'
import { limits } from '#domain/rules/limits'
import { hasRow } from './numbers'
import { defineHandlers } from './operations'
import { documentsOf } from './org'
import { ApiError, apiError, done, ok, orNotFound } from './responses'
import { codeTables } from './seed/codes'
import type { Employee } from './tables'

/** Hides the middle of a bank card number: "6200****1001". */
const masked = (card: string) => (card.length > 8 ? `${card.slice(0, 4)}****${card.slice(-4)}` : card)

export const people = defineHandlers(({ tables, org, numbers }) => {
  const profile = (person: Employee) => {
    const { orgId, orgName } = org.company(person.orgId)
    return { ...person, temAccountNo: masked(person.temAccountNo), org: { orgId, orgName } }
  }

  /**
   * Returns the people in the user's company whose name contains `name`, with the fields that all colleagues may see.
   * `deptId` limits them to a department and those below it; "" means the whole company.
   */
  const findColleagues = (user: Employee, name: string, deptId: string) => {
    const isWithin = org.departmentFilter(deptId)
    return tables.staff
      .filter(
        (person) => person.orgId === user.orgId && person.userName.includes(name.trim()) && isWithin(person),
      )
      .map((person) => ({
        userId: person.userId,
        userName: person.userName,
        orgMsg: person.orgMsg,
        firstLetter: person.firstLetter,
        deptName: person.dept?.deptName ?? '',
        orgName: org.company(person.orgId).orgName,
      }))
  }

  /**
   * Returns the types of the user's other identity documents, because each type can be used only once. `certificateNo`
   * is the key of the document that the user edits, "" for a new one.
   */
  const takenTypes = (user: Employee, certificateNo: string) =>
    documentsOf(user)
      .filter((document) => !certificateNo || document.certificateNo !== certificateNo)
      .map(({ certificateType }) => certificateType)

  /**
   * Returns the departments below `parentId` as a tree. Without `parentId` the tree has all departments of the company.
   */
  const departmentTree = (orgId: string, parentId?: string): OrgNode[] =>
    tables.departments
      .filter((dept) => dept.orgId === orgId && dept.parentId === parentId)
      .map(({ deptId, deptName }) => ({
        id: deptId,
        name: deptName,
        children: departmentTree(orgId, deptId),
      }))

  return {
    userGet({ user, body }) {
      const userId = body.text('userId')
      if (!userId || userId === user.userId) return ok(profile(user))
      const colleague = tables.staff.find((person) => person.userId === userId && person.orgId === user.orgId)
      const { userName, realName, dept, orgPost } = orNotFound(colleague)
      return ok({ userId, userName, realName, dept, orgPost } as Staff)
    },

    userUpdate({ user, body }) {
      const changes: OwnProfile = {
        ...body.readTexts({
          email: 100,
          temAccountNo: 100,
          temCnapsNo: 100,
          temAccountOpenBank: 100,
          idCard: 100,
          birthday: 100,
        }),
        documentType: body.code('documentType', IdentityType),
        sex: body.code('sex', Sex),
      }
      // The request must have all fields, because a missing field is read as "", and "" clears the stored value.
      if (!(Object.keys(changes) as (keyof OwnProfile)[]).every((name) => body.has(name)))
        throw apiError('badRequest')
      if (changes.temAccountNo === masked(user.temAccountNo)) changes.temAccountNo = user.temAccountNo
      // The form has sent the masked card number that it had loaded, but the stored number has changed since then.
      else if (changes.temAccountNo.includes('*')) throw new ApiError('银行卡号已变动，请核对后再保存')
      assign(user, changes)
      return done('修改成功')
    },

    userEdit({ user, body }) {
      const changes: RequestOf<'userEdit'> = {
        ...body.readTexts({ portraitKey: 100, jobTitle: limits.jobTitle }),
        sex: body.code('sex', Sex),
      }
      assign(user, Object.fromEntries(Object.entries(changes).filter(([, text]) => text)))
      return done('修改成功')
    },

    certificateGetTypes({ user, body }) {
      const taken = takenTypes(user, body.text('certificateNo'))
      return ok(
        Object.values(IdentityType)
          .filter((code) => !taken.includes(code))
          .map((code) => ({ [codeTables.CERTIFICATE_TYPE[code]]: code })),
      )
    },

    certificateAdd({ user, body }) {
      const own = user.entUserCertificates
      const key = body.text('certificateNo')
      const type = readCode(IdentityType, body.text('certificateType'))
      const number = body.text('certificateId', limits.certificateId).trim()
      if (!type || !number) throw apiError('badRequest')
      const document = {
        certificateType: type,
        certificateId: number,
        isReserved: body.flag('isReserved') ? Flag.yes : Flag.no,
      }
      if (!key && hasRow(own, document)) return done()
      const edited = own.find(({ certificateNo }) => certificateNo === key)
      if (key && !edited) throw apiError('notFound')
      if (takenTypes(user, key).includes(type)) throw new ApiError('该证件类型已存在')
      if (edited) assign(edited, document)
      else own.push({ certificateNo: numbers.nextId('c-'), ...document })
      return done()
    },

    userQueryAll: ({ user, body }) => ok(findColleagues(user, body.text('userName'), body.text('deptId'))),

    userQuery({ user, body }) {
      const orgId = body.text('orgId')
      const rows =
        orgId && orgId !== user.orgId ? [] : findColleagues(user, body.text('realName'), body.text('deptId'))
      return ok({ totalCount: rows.length, items: rows })
    },

    entOrgQuery: () => ok(tables.companies.map(({ orgId, orgName }) => ({ orgId, orgName }))),

    entDeptQuery: ({ body }) =>
      ok(
        tables.departments
          .filter(({ orgId }) => orgId === body.text('orgId'))
          .map(({ deptId, deptName }) => ({ deptId, deptName })),
      ),

    // The client's directory (`company-tree`) reads only the first company, so the user's own comes first.
    entOrgQueryByTree: ({ user }) =>
      ok({
        name: '组织架构',
        children: [...tables.companies]
          .sort((a, b) => Number(b.orgId === user.orgId) - Number(a.orgId === user.orgId))
          .map(({ orgId, orgName }) => ({ name: orgName, orgName, orgId, children: departmentTree(orgId) })),
      }),
  }
})
