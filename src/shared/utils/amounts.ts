// Amounts and counts as people read them, whatever a server makes of them. What it hasn't told is left out with its unit.

const numberIn = (amount: unknown) => Number.parseFloat(String(amount))

/** 407.5 */
export function amountText(amount: unknown): string {
  const number = numberIn(amount)
  return Number.isNaN(number) ? '' : String(Math.round(number * 100) / 100)
}

/** 407.50, and 0.00 where nothing is told */
export const toCents = (amount: unknown): string => (numberIn(amount) || 0).toFixed(2)

const isTold = (value: unknown) => !['', 'undefined', 'null', 'NaN'].includes(String(value))

/** A text around what it tells, as in told`共${nights}晚`: nothing where one of the parts is missing. */
export const optionalText = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  values.every(isTold) ? String.raw({ raw: texts }, ...values) : ''

/** ￥407.5 */
export const yuan = (amount: unknown): string => optionalText`￥${amountText(amount)}`

/** ￥407.50 */
export const yuanAndCents = (amount: unknown): string => `￥${toCents(amount)}`

/** An amount as it is typed into a form, in whole yuan or with its cents. A mere 0 is none. */
export const isFloat = (text: string | number): boolean =>
  /^([1-9]\d*|(0|[1-9]\d*)\.\d{1,2})$/.test(String(text))

/** The most that an amount may be. */
export const maxMoney = {
  /** that is asked for: a loan, a matter, a quota */
  asked: 9_999_999_999.99,
  mealStandard: 999_999.99,
  /** that was spent: a consumption record, a bill that is paid */
  spent: 999_999_999,
}
