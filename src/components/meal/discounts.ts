// The discounts of shops: their labels, and the amounts to pay.

/**
 * Returns the share of the bill that is paid at a shop; undefined without a discount. `rate` is this share as the
 * server sends it: 0.85 for 15% off. It is 1, 0 or missing if the shop has no discount.
 */
export function shareOf(rate: number | string | undefined): number | undefined {
  const share = Number(rate)
  return share > 0 && share < 1 ? share : undefined
}

/** Returns the discount as shops write it: 8.5折 for a `rate` of 0.85; "" without a discount. See `shareOf`. */
export const discountLabel = (rate: number | string | undefined): string => {
  const share = shareOf(rate)
  return share ? `${Number((share * 10).toFixed(10))}折` : ''
}

/**
 * Returns the amount to pay and the discount, with two decimals. `share` is the result of `shareOf`. Each amount is
 * rounded separately, so their sum may differ from the bill by a cent.
 */
export const amountsOf = (bill: number, share = 1) => ({
  actualMoney: (bill * share).toFixed(2),
  discountMoney: (bill * (1 - share)).toFixed(2),
})
