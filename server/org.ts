// Looks up companies, departments and people.
import { SceneSetting, type Scene } from '#domain/codes/accounting'
import type { FieldsWith } from './fields'
import { ApiError } from './responses'
import type { Company, Employee, Tables } from './tables'

export interface Org {
  /** Returns a person by id, undefined for an unknown one. */
  staff(userId: string): Employee | undefined
  /** Returns a person's name, "" for an unknown one. */
  userName(userId: string): string
  /** Returns a person's id and name, as responses have them. `realName` is "" for an unknown id. */
  person(userId: string): { userId: string; realName: string }
  /** Returns a company, which must exist. */
  company(orgId: string): Company
  /** Returns a department's name, "" for an unknown one. */
  deptName(deptId: string): string
  /**
   * Returns a filter for the people in a department and in all departments below it. For "" the filter keeps everybody.
   * Use it as in `tables.staff.filter(org.departmentFilter('d-2'))`.
   */
  departmentFilter(deptId: string): (person?: Employee) => boolean
  /**
   * Returns the employees whose user ids are in `records`, such as the companions on a trip. Throws an error for the
   * user if a person isn't in the user's company. The error shows the record's `userName` or `name`.
   */
  colleagues(user: Employee, records: FieldsWith<'userId'>[]): Employee[]
  /**
   * Like `colleagues`, for expenses: also accepts the people in `known`, such as the consumers of a stored record. They
   * may have left the company since.
   */
  consumers(
    user: Employee,
    records: FieldsWith<'userId'>[],
    known: Pick<Employee, 'userId' | 'userName'>[],
  ): Pick<Employee, 'userId' | 'userName'>[]
  /**
   * Returns the id of the cost department that a form has sent (`deptId`), "" if the user has chosen none. Throws an
   * error for the user if their company has no such department.
   *
   * If the company's forms of the kind `scene` have no department field, returns `stored`: the department that the
   * edited record already has, by default "".
   */
  costDept(user: Employee, scene: Scene, deptId: string, stored?: string): string
}

/**
 * Returns a person's identity documents, one of each type. The main document from the profile comes first, with "" as
 * its `certificateNo`. For the fields, see `Certificate`.
 */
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

/** Creates `world.org`. */
export function createOrg(tables: Tables): Org {
  const staff = (userId: string) => tables.staff.find((person) => person.userId === userId)
  const userName = (userId: string) => staff(userId)?.userName ?? ''
  const company = (orgId: string) => tables.companies.find((company) => company.orgId === orgId)!

  const org: Org = {
    staff,
    userName,
    company,
    person: (userId) => ({ userId, realName: userName(userId) }),
    deptName: (deptId) => tables.departments.find((dept) => dept.deptId === deptId)?.deptName ?? '',
    departmentFilter(deptId) {
      if (!deptId) return () => true
      const found = new Set([deptId])
      // The loop also visits the departments that it adds to the set, so it finds all levels.
      for (const parentId of found)
        for (const dept of tables.departments) if (dept.parentId === parentId) found.add(dept.deptId)
      return (person) => found.has(person?.dept?.deptId ?? '')
    },
    colleagues: (user, records) =>
      records.map((record) => {
        const person = staff(record.text('userId'))
        if (person?.orgId === user.orgId) return person
        const { userName, name } = (record as unknown as FieldsWith<'userName' | 'name'>).readTexts({
          userName: 50,
          name: 50,
        })
        throw new ApiError(`${userName || name || '所选人员'}已不在本公司，请重新选择`)
      }),
    consumers: (user, records, known) =>
      records.map(
        (record) =>
          known.find(({ userId }) => userId === record.text('userId')) ?? org.colleagues(user, [record])[0]!,
      ),
    costDept(user, scene, deptId, stored = '') {
      if (!company(user.orgId).scenes[SceneSetting.department].includes(scene)) return stored
      if (!deptId) return ''
      if (!tables.departments.some((dept) => dept.deptId === deptId && dept.orgId === user.orgId))
        throw new ApiError('费用部门已停用，请重新选择')
      return deptId
    },
  }
  return org
}
