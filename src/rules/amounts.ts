// Amounts in yuan. They are calculated in whole cents, which avoids rounding errors.

type Amount = number | string | undefined

/** Returns an amount in whole cents; 0 if it is missing or no number. */
export const cents = (amount: Amount) => Math.round((Number(amount) || 0) * 100)

/** Returns the sum in yuan. Amounts that are missing or no number count as 0. */
export const sum = (...amounts: Amount[]): number =>
  amounts.reduce<number>((total, amount) => total + cents(amount), 0) / 100

/** Returns the total price of `count` things, in yuan. */
export const times = (price: Amount, count: number): number => Math.round(cents(price) * count) / 100
