// The accounting values that costs are booked to, such as projects, and the operations that list them.
import { AccountingState, SceneSetting, type Scene } from '#domain/codes/accounting'
import { readCode } from '#domain/codes/code'
import { defineHandlers } from './operations'
import type { Org } from './org'
import { ApiError, ok, paged } from './responses'
import { accountingTypes, accountingUnits } from './seed/accounting'
import type { Employee } from './tables'

interface AccountingRow {
  type: string
  typeName: string
  code: string
  codeName: string
}

export interface Accounting {
  /**
   * Returns the accounting values with these `codes`, which the user has chosen in a form. Ignores "", the code of an
   * empty field. Throws an error for the user if a value is unknown or no longer valid. Returns [] if the company uses
   * no accounting values in forms of the kind `scene`.
   */
  rows(user: Employee, scene: Scene, codes: string[]): AccountingRow[]
  /** Returns the codes of the accounting types, such as "PROJECT", for which a form of the kind `scene` has a field. */
  typesFor(user: Employee, scene: Scene): string[]
}

/** Creates `world.accounting`. */
export function createAccounting(org: Org): Accounting {
  const hasValues = (user: Employee, scene: Scene) =>
    org.company(user.orgId).scenes[SceneSetting.values].includes(scene)

  return {
    rows(user, scene, codes) {
      if (!hasValues(user, scene)) return []
      return codes.filter(Boolean).map((code) => {
        const type = accountingTypes.find(({ values }) => values.some((value) => value.code === code))
        const value = type?.values.find((value) => value.code === code)
        if (!type || !value) throw new ApiError('核算信息已停用，请重新选择')
        if (type.remarks !== AccountingState.current || value.extattr3 !== AccountingState.current)
          throw new ApiError(`${type.name}“${value.name}”已停用，请重新选择`)
        return { type: type.code, typeName: type.name, code, codeName: value.name }
      })
    },
    typesFor: (user, scene) =>
      hasValues(user, scene)
        ? accountingTypes.filter(({ remarks }) => remarks === AccountingState.current).map(({ code }) => code)
        : [],
  }
}

export const accountingData = defineHandlers(({ org, tables }) => ({
  accountConfig({ user, body }) {
    const setting = readCode(SceneSetting, body.text('code'))
    return ok(setting ? { [setting]: org.company(user.orgId).scenes[setting] } : {})
  },

  accountQuery: () => ok({ totalCount: accountingUnits.length, items: accountingUnits }),

  accountingCodeList: () =>
    ok(accountingTypes.map(({ code, name, remarks, extattr1 }) => ({ code, name, remarks, extattr1 }))),

  accountingCodeDetail({ body }) {
    const values = accountingTypes.find(({ code }) => code === body.text('extattr1'))?.values ?? []
    return ok(values.filter(({ name }) => name.includes(body.text('name').trim())))
  },

  costQuery({ user, body }) {
    const rows = tables.departments
      .filter(({ orgId }) => orgId === user.orgId)
      .map(({ deptId, deptName }) => ({ costCenterId: deptId, costCenterName: deptName }))
    return ok(paged(body, rows, Number.MAX_SAFE_INTEGER))
  },
}))
