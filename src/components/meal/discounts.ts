// The discounts of shops. `rate` is the share of the bill that is paid, as the server sends it: 0.85 for 15% off. 1, 0
// and a missing rate mean that the shop has no discount.

/** Returns the share of the bill that is paid at a shop: 0.85 for 15% off; undefined without a discount. */
export function shareOf(rate: number | string | undefined): number | undefined {
  const share = Number(rate)
  return share > 0 && share < 1 ? share : undefined
}

/** Returns the discount as shops write it: 8.5折 for 15% off; "" without a discount. */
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
