// What the shops let off, and what is left to pay of a bill.

/** The share of a bill that is paid; nothing where a shop has no discount. */
export function shareOf(rate: number | string | undefined): number | undefined {
  const share = Number(rate)
  return share > 0 && share < 1 ? share : undefined
}

/** In tenths, as shops tell it: 8.5折. */
export const tenthsOf = (rate: number | string | undefined): string => {
  const share = shareOf(rate)
  return share ? `${Number((share * 10).toFixed(10))}折` : ''
}

/** Each amount is rounded by itself, so that together they may differ from the bill by a cent. */
export const amountsOf = (bill: number, share = 1) => ({
  actualMoney: (bill * share).toFixed(2),
  discountMoney: (bill * (1 - share)).toFixed(2),
})
