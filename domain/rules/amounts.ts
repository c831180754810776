// Amounts in yuan. They are calculated in whole cents, which avoids rounding errors.

type Amount = number | string | undefined

/** Converts an amount from yuan to whole cents: 12.5 → 1250. Returns 0 for a missing or invalid amount. */
export const cents = (amount: Amount) => Math.round((Number(amount) || 0) * 100)

/** Returns the sum of amounts in yuan. Missing and invalid amounts count as 0. */
export const sum = (...amounts: Amount[]): number =>
  amounts.reduce<number>((total, amount) => total + cents(amount), 0) / 100

/** Returns the price of `count` items, in yuan. A missing or invalid `price` counts as 0. */
export const times = (price: Amount, count: number): number => Math.round(cents(price) * count) / 100
