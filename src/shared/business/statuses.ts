// The names and colours of states on lists and detail pages.
import { PolicyState } from '../codes/insurance'
import type { StatusViewRecord } from '../records/shared'
import { claimStates } from '../states/claims'
import { flightStates, rechStates } from '../states/flights'
import { hotelStates } from '../states/hotels'
import { loanStates } from '../states/loans'
import { matterStates } from '../states/matters'
import { policyStates } from '../states/policies'
import { quotaStates } from '../states/quotas'
import type { Status } from '../states/status'

const tables = {
  getHotelStatus: hotelStates,
  getFlyStatus: flightStates,
  getLoanStatus: loanStates,
  getReimStatus: claimStates,
  getMatterStatus: matterStates,
  getRechStatus: rechStates,
  getQuotaStatus: quotaStates,
  getInsStatus: policyStates,
}

type Tables = typeof tables

const statusIn =
  (table: Partial<Record<string, Partial<Status>>>) =>
  (code: string | undefined): StatusViewRecord | undefined => {
    // A newer server may send states that aren't in the table.
    const { name, color } = table[code ?? ''] ?? {}
    return name && color ? { name, color } : undefined
  }

/** Functions such as `getLoanStatus`. Each returns the name and colour of a state, undefined for an unknown state. */
export const statuses = {
  ...(Object.fromEntries(Object.entries(tables).map(([name, table]) => [name, statusIn(table)])) as {
    [Name in keyof Tables]: (code: keyof Tables[Name] | undefined) => StatusViewRecord | undefined
  }),

  // No page calls this function.
  getInsLabel: (code: unknown) =>
    code === PolicyState.failed ? '投保失败' : code === PolicyState.refunded ? '已退保' : '',
}
