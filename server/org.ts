// The companies, their departments and people, as everybody else asks about them.
import { SceneSetting, type Scene } from '../src/shared/codes/accounting'
import type { FieldsWith } from './fields'
import { ApiError } from './responses'
import type { Company, Employee, Tables } from './tables'

export interface Org {
  /** somebody by id; undefined for an unknown one */
  staff(userId: string): Employee | undefined
  /** a person's name, "" for an unknown one */
  userName(userId: string): string
  person(userId: string): { userId: string; realName: string }
  company(orgId: string): Company
  deptName(deptId: string): string
  /** Tests who belongs to a department or one below it; "" lets everybody through. */
  within(deptId: string): (person?: Employee) => boolean
  /**
   * The colleagues whom a request names by `userId`. Who isn't of the asking person's company is refused, under the name
   * that the request has for him.
   */
  colleagues(user: Employee, named: FieldsWith<'userId'>[]): Employee[]
  /** The department that bears the costs of a form in this scene: "" where the company doesn't ask, refused when unknown. */
  costDept(user: Employee, scene: Scene, deptId: string, stored?: string): string
}

/** The main document, as the profile has it, and then further ones. */
export function documentsOf({ documentType, idCard, entUserCertificates }: Employee) {
  const main = idCard ? [{ certificateType: documentType, certificateNo: '', certificateId: idCard }] : []
  const others = entUserCertificates
    .filter(({ certificateType }) => certificateType !== main[0]?.certificateType)
    .map(({ certificateType, certificateNo, certificateId }) => ({
      certificateType,
      certificateNo,
      certificateId,
    }))
  return [...main, ...others]
}

export function createOrg(tables: Tables): Org {
  const staff = (userId: string) => tables.staff.find((person) => person.userId === userId)
  const userName = (userId: string) => staff(userId)?.userName ?? ''
  const company = (orgId: string) => tables.companies.find((company) => company.orgId === orgId)!

  return {
    staff,
    userName,
    company,
    person: (userId) => ({ userId, realName: userName(userId) }),
    deptName: (deptId) => tables.departments.find((dept) => dept.deptId === deptId)?.deptName ?? '',
    within(deptId) {
      if (!deptId) return () => true
      const found = new Set([deptId])
      // a set that grows while it is walked is walked to its end
      for (const above of found)
        for (const dept of tables.departments) if (dept.parentId === above) found.add(dept.deptId)
      return (person) => found.has(person?.dept?.deptId ?? '')
    },
    colleagues: (user, named) =>
      named.map((record) => {
        const person = staff(record.text('userId'))
        if (person?.orgId === user.orgId) return person
        const { userName, name } = (record as unknown as FieldsWith<'userName' | 'name'>).readTexts({
          userName: 50,
          name: 50,
        })
        throw new ApiError(`${userName || name || '所选人员'}已不在公司，请重新选择`)
      }),
    costDept(user, scene, deptId, stored = '') {
      const asked = company(user.orgId).scenes[SceneSetting.department]
      if (!asked.includes(scene)) return stored
      if (!deptId) return ''
      if (!tables.departments.some((dept) => dept.deptId === deptId && dept.orgId === user.orgId))
        throw new ApiError('费用部门已停用，请重新选择')
      return deptId
    },
  }
}
