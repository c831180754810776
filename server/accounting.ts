// Accounting values of forms, and the operations that offer them.
import { AccountingState, SceneSetting, type Scene } from '../src/shared/codes/accounting'
import { readCode } from '../src/shared/codes/code'
import { defineHandlers } from './operations'
import type { Org } from './org'
import { ApiError, ok, paged, unpaged } from './responses'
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
   * The rows for the codes that a form sends: "" is a row left open, a value that is unknown or has ended is refused.
   * None where the company doesn't ask for them in this scene.
   */
  rows(user: Employee, scene: Scene, codes: string[]): AccountingRow[]
  /** The types that a form asks for in this scene. */
  asked(user: Employee, scene: Scene): string[]
}

export function createAccounting(org: Org): Accounting {
  const isAsked = (user: Employee, scene: Scene) =>
    org.company(user.orgId).scenes[SceneSetting.values].includes(scene)

  return {
    rows(user, scene, codes) {
      if (!isAsked(user, scene)) return []
      return codes.filter(Boolean).map((code) => {
        const type = accountingTypes.find(({ values }) => values.some((value) => value.code === code))
        const value = type?.values.find((value) => value.code === code)
        if (!type || !value) throw new ApiError('核算信息已停用，请重新选择')
        if (type.remarks !== AccountingState.current || value.extattr3 !== AccountingState.current)
          throw new ApiError(`${type.name}“${value.name}”已停用，请重新选择`)
        return { type: type.code, typeName: type.name, code, codeName: value.name }
      })
    },
    asked: (user, scene) =>
      isAsked(user, scene)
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
    return ok(paged(body, rows, unpaged))
  },
}))
