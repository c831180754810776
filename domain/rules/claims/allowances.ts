import type { Allowance } from '../../records/claim'

/**
 * Returns the amount to pay for an allowance: the approver's correction, or else the requested amount. Returns
 * `undefined` if neither is known. A correction to zero is the text "0"; the number 0 means no correction.
 */
export const payableAmount = ({
  realTravelAllewanAmount,
  travelAllewanAmount,
}: Allowance): number | undefined =>
  [Number(realTravelAllewanAmount || NaN), travelAllewanAmount].find((amount) => !Number.isNaN(amount))
