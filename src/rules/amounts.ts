// Amounts in yuan. They are calculated in whole cents, which avoids rounding errors.

type Amount = number | string | undefined

/** Converts an amount from yuan to whole cents: 12.5 → 1250. Returns 0 for an amount that is missing or no number. */
export const cents = (amount: Amount) => Math.round((Number(amount) || 0) * 100)

/** Returns the sum of amounts in yuan. Amounts that are missing or no number count as 0. */
export const sum = (...amounts: Amount[]): number =>
  amounts.reduce<number>((total, amount) => total + cents(amount), 0) / 100

/** Returns the price of `count` items, in yuan. A `price` that is missing or no number counts as 0. */
export const times = (price: Amount, count: number): number => Math.round(cents(price) * count) / 100
