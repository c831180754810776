// Amounts and counts as texts. If a value is missing, most functions return "", so that no unit stands alone.

const parse = (amount: unknown) => Number.parseFloat(String(amount))

/** Returns an amount with no more decimals than it needs, and at most two: 407.5. "" without an amount. */
export function amountText(amount: unknown): string {
  const number = parse(amount)
  return Number.isNaN(number) ? '' : String(Math.round(number * 100) / 100)
}

/** Returns an amount with two decimals: 407.50. 0.00 without an amount. */
export const toTwoDecimals = (amount: unknown): string => (parse(amount) || 0).toFixed(2)

const hasValue = (value: unknown) => !['', 'undefined', 'null', 'NaN'].includes(String(value))

/** Returns the text of a template, as in optionalText`共${nights}晚`; "" if one of the values is missing. */
export const optionalText = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  values.every(hasValue) ? String.raw({ raw: texts }, ...values) : ''

/** Returns ￥407.5, and "" without an amount. */
export const yuan = (amount: unknown): string => optionalText`￥${amountText(amount)}`

/** Returns ￥407.50, and ￥0.00 without an amount. */
export const yuanAndCents = (amount: unknown): string => `￥${toTwoDecimals(amount)}`

/** Returns whether a text is a valid amount, with up to two decimals: 12, 12.5 or 0.50, but not 0. */
export const isFloat = (text: string | number): boolean =>
  /^([1-9]\d*|(0|[1-9]\d*)\.\d{1,2})$/.test(String(text))

/** The largest amounts that can be entered. */
export const maxMoney = {
  /** for applications: a loan, a matter, a quota; their forms refuse this amount itself too */
  requested: 9_999_999_999.99,
  mealStandard: 999_999.99,
  /** for consumption records and payments */
  spent: 999_999_999,
}
