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

/** The table for each function in `statuses`. Editors show the comments below at the functions. */
const tables = {
  /** Returns the name and colour of a hotel order's state, undefined for an unknown state. */
  getHotelStatus: hotelStates,
  /** Returns the name and colour of a flight order's state, undefined for an unknown state. */
  getFlyStatus: flightStates,
  /** Returns the name and colour of a loan's state, undefined for an unknown state. */
  getLoanStatus: loanStates,
  /** Returns the name and colour of a claim's state, undefined for an unknown state. */
  getReimStatus: claimStates,
  /** Returns the name and colour of a matter's state, undefined for an unknown state. */
  getMatterStatus: matterStates,
  /** Returns the name and colour of the state of a ticket's change or refund, undefined for an unknown state. */
  getRechStatus: rechStates,
  /** Returns the name and colour of a quota application's state, undefined for an unknown state. */
  getQuotaStatus: quotaStates,
  /** Returns the name and colour of an insurance policy's state, undefined for an unknown state. */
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

export const statuses = {
  ...(Object.fromEntries(Object.entries(tables).map(([name, table]) => [name, statusIn(table)])) as {
    [Name in keyof Tables]: (code: keyof Tables[Name] | undefined) => StatusViewRecord | undefined
  }),

  // No page calls this function.
  /** Returns 投保失败 or 已退保 for an insurance policy in this state, "" in other states. */
  getInsLabel: (code: unknown) =>
    code === PolicyState.failed ? '投保失败' : code === PolicyState.refunded ? '已退保' : '',
}
