// The names and colours of states on lists and detail pages.
import { lookUp } from '#domain/codes/code'
import { PolicyState } from '#domain/codes/insurance'
import { claimStates } from '#domain/states/claims'
import { flightStates, rechStates } from '#domain/states/flights'
import { hotelStates } from '#domain/states/hotels'
import { loanStates } from '#domain/states/loans'
import { matterStates } from '#domain/states/matters'
import { policyStates } from '#domain/states/policies'
import { quotaStates } from '#domain/states/quotas'
import type { Status } from '#domain/states/status'
import { tones } from '../tones'

interface StatusView {
  name: string
  color: string
}

const statusIn =
  <Code extends string>(table: Record<Code, Partial<Status>>) =>
  (code: Code | undefined): StatusView | undefined => {
    // A newer server may send states that aren't in the table.
    const { name, tone } = lookUp<Partial<Status>>(table, code ?? '') ?? {}
    return name && tone ? { name, color: tones[tone] } : undefined
  }

export const statuses = {
  /** Returns the name and colour of a hotel order's state, undefined for an unknown state. */
  getHotelStatus: statusIn(hotelStates),
  /** Returns the name and colour of a flight order's state, undefined for an unknown state. */
  getFlyStatus: statusIn(flightStates),
  /** Returns the name and colour of a loan's state, undefined for an unknown state. */
  getLoanStatus: statusIn(loanStates),
  /** Returns the name and colour of a claim's state, undefined for an unknown state. */
  getReimStatus: statusIn(claimStates),
  /** Returns the name and colour of a matter's state, undefined for an unknown state. */
  getMatterStatus: statusIn(matterStates),
  /** Returns the name and colour of the state of a ticket's change or refund, undefined for an unknown state. */
  getRechStatus: statusIn(rechStates),
  /** Returns the name and colour of a quota application's state, undefined for an unknown state. */
  getQuotaStatus: statusIn(quotaStates),
  /** Returns the name and colour of an insurance policy's state, undefined for an unknown state. */
  getInsStatus: statusIn(policyStates),

  // No page calls this function.
  /** Returns 投保失败 or 已退保 for an insurance policy in this state, "" in other states. */
  getInsLabel: (code: unknown) =>
    code === PolicyState.failed ? '投保失败' : code === PolicyState.refunded ? '已退保' : '',
}
