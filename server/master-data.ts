// Code tables, company settings, cities and bank branches.
import { CostKindState } from '#domain/codes/accounting'
import { lookUp } from '#domain/codes/code'
import type { CostKind } from '#domain/codes/lines'
import { defineHandlers } from './operations'
import { ok } from './responses'
import { bankBranches } from './seed/banks'
import { cities } from './seed/cities'
import { closedKinds, codeTables } from './seed/codes'

const areas = cities.map(({ name, letter, areaCode }) => ({
  areaCode,
  areaName: `${name}市`,
  alphabet: letter,
}))

export const masterData = defineHandlers(({ org }) => ({
  codeQueryAll: () => ok(codeTables),

  codeQuery({ body }) {
    const table = lookUp<Record<string, string>>(codeTables, body.text('type')) ?? {}
    return ok(Object.entries(table).map(([code, name]) => ({ code, name })))
  },

  configQuery({ user, body }) {
    const { settings } = org.company(user.orgId)
    const names = body.texts('code')
    return ok(Object.fromEntries(Object.entries(settings).filter(([name]) => names.includes(name))))
  },

  areaQuery: () => ok(areas),
  travelQueryCity: () => ok(areas),

  cnapsQuery: ({ body }) =>
    ok(bankBranches.filter(({ openBankName }) => openBankName.includes(body.text('openBankName').trim()))),

  reimItem: () =>
    ok(
      (Object.entries(codeTables.REIM_ITEM) as [CostKind, string][]).map(([code, name]) => ({
        code,
        name,
        extattr1: closedKinds.includes(code) ? CostKindState.closed : CostKindState.open,
      })),
    ),
}))
