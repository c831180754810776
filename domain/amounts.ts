// Amounts in yuan: their texts, sums and multiples. If a value is missing, most functions for texts return "", so that
// the screen doesn't show a unit without a number.

const parse = (amount: unknown) => Number.parseFloat(String(amount))

/**
 * Returns an amount as a text, rounded to two decimals, without zeros at the end: 407.50 gives "407.5". `amount` is a
 * number, or a text that begins with a number. Returns "" if there is no number, and "0" for 0.
 */
export function amountText(amount: unknown): string {
  const number = parse(amount)
  return Number.isNaN(number) ? '' : String(Math.round(number * 100) / 100)
}

/** Returns an amount as a text with two decimals: 407.50. "0.00" if there is no amount. */
export const toTwoDecimals = (amount: unknown): string => (parse(amount) || 0).toFixed(2)

const hasValue = (value: unknown) => !['', 'undefined', 'null', 'NaN'].includes(String(value))

/**
 * Returns the text of a template literal: optionalText`共${nights}晚` gives 共2晚. Returns "" if one of the values is
 * missing: undefined, null, NaN or "".
 */
export const optionalText = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  values.every(hasValue) ? String.raw({ raw: texts }, ...values) : ''

/** Returns an amount with its currency, without zeros at the end: ￥407.5, or ￥0. "" if there is no amount. */
export const yuan = (amount: unknown): string => optionalText`￥${amountText(amount)}`

/** Returns an amount with its currency and two decimals: ￥407.50. "￥0.00" if there is no amount. */
export const yuanAndCents = (amount: unknown): string => `￥${toTwoDecimals(amount)}`

/**
 * Returns whether a text is an amount with up to two decimals, such as "12" or "12.5". "0" is invalid, but "0.00" is
 * valid.
 */
export const isFloat = (text: string | number): boolean =>
  /^([1-9]\d*|(0|[1-9]\d*)\.\d{1,2})$/.test(String(text))

type Amount = number | string | undefined

/** Converts an amount from yuan to whole cents: 12.5 → 1250. Returns 0 for a missing or invalid amount. */
export const cents = (amount: Amount) => Math.round((Number(amount) || 0) * 100)

/** Returns the sum of amounts, calculated in whole cents to avoid rounding errors. Invalid amounts count as 0. */
export const sum = (...amounts: Amount[]): number =>
  amounts.reduce<number>((total, amount) => total + cents(amount), 0) / 100

/** Returns the price of `count` items, in yuan. A missing or invalid `price` counts as 0. */
export const times = (price: Amount, count: number): number => Math.round(cents(price) * count) / 100
