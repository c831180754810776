// The discounts of shops, and the amounts to pay with them.

/**
 * Returns the share of a bill that the user pays, 0.85 for a discount of 15%; `undefined` if the shop has no discount.
 */
export function shareOf(rate: number | string | undefined): number | undefined {
  const share = Number(rate)
  return share > 0 && share < 1 ? share : undefined
}

/** Returns the discount as shops write it: 8.5折 for 0.85, `""` if there is none. */
export const discountLabel = (rate: number | string | undefined): string => {
  const share = shareOf(rate)
  return share ? `${Number((share * 10).toFixed(10))}折` : ''
}

/**
 * Returns the amount to pay, the `share` of the bill, and the discount. Both are rounded to cents, so that their sum
 * may differ from the bill by a cent.
 */
export const amountsOf = (bill: number, share = 1) => ({
  actualMoney: (bill * share).toFixed(2),
  discountMoney: (bill * (1 - share)).toFixed(2),
})
