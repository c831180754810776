// Validates the user's input, and formats amounts and names. Most validators return only true or false: the pages have
// the error messages.
import { isFloat, toTwoDecimals, yuan } from '#domain/amounts'
import { maxMoney } from '#domain/rules/limits'
import { isLonger } from '../utils/checks'

const roundToCents = (amount: unknown) => Number(Number.parseFloat(String(amount)).toFixed(2))

const regions = new Set(
  '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 50 51 52 53 54 61 62 63 64 65 71 81 82 91'.split(
    ' ',
  ),
)
const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/**
 * Returns whether the text is the number of an identity card, with a valid region and check digit. Also accepts 16
 * digits, with a year such as "49" in place of "1949", and then ignores the check digit.
 */
function checkId(text: string): boolean {
  if (!/^\d{6}(18|19|20)?\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text)) return false
  if (!regions.has(text.slice(0, 2))) return false
  if (text.length < 18) return true
  const sum = weights.reduce((total, weight, index) => total + weight * Number(text[index]), 0)
  return '10X98765432'[sum % 11] === text[17]
}

export const checks = {
  /** Returns whether the text is a mobile number. */
  checkPhone: (text: string) => /^1[345789]\d{9}$/.test(text),
  /**
   * Returns whether the text is a landline number with its area code, or a mobile number that begins with 13, 15 or 18.
   */
  checkTel: (text: string) => /^(1[358]\d{9}|0\d{2,3}-?\d{7,8})$/.test(text),
  isEmail: (text: string) => /^\w+([-.]\w+)*@[A-Za-z\d]+([.-][A-Za-z\d]+)*\.[A-Za-z\d]+$/.test(text),
  /** Returns whether the text is the number of a bank card. Some digits may be masked with *. */
  isBankCard: (text: string) => /^[\d*-]{8,30}$/.test(text),
  /** Returns whether the text looks like the number of an identity card with 18 digits. Ignores the check digit. */
  isIDCard: (text: string) =>
    /^[1-9]\d{5}(18|19|[23]\d)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text),
  checkLen: isLonger,

  isFloat,
  /** Returns whether the text is an amount with up to three decimals. 0 is valid too. */
  payFloat: (text: string) => /^\d+(\.\d{1,3})?$/.test(text),
  /** Returns true if an amount is too large for an application: `maxMoney.requested` or more. */
  verifyMax: (amount: unknown) => roundToCents(amount) >= maxMoney.requested,
  /** Returns true if an amount is too large for a meal standard: more than `maxMoney.mealStandard`. */
  verifyMax8: (amount: unknown) => roundToCents(amount) > maxMoney.mealStandard,

  // No page calls the functions below.
  checkId,
  /** Returns whether a password has both letters and digits; true for "". */
  checkPwd: (text: string) => !text || (/[A-Za-z]/.test(text) && /\d/.test(text)),
  /** Returns whether the text has only digits; true for "". */
  serialNo: (text: string) => /^\d*$/.test(text),
  /** Returns whether the text is longer than 200 characters. */
  checkLength: (text: string | undefined) => isLonger(text, 200),
  checkLengthWithLength: isLonger,
  /** Returns whether the text is an amount above 0, with any number of decimals. */
  flyFloat: (text: string) => /^\d+(\.\d+)?$/.test(text) && /[1-9]/.test(text),
}

/**
 * Returns the validation error of an amount that the user has typed, undefined if the amount is valid. An amount can
 * have up to two decimals. "0.00" is valid, but "0" isn't: see `isFloat`.
 *
 * `emptyError` is the error for "". `isTooLarge` returns whether the amount is too large: by default,
 * `maxMoney.requested` or more.
 */
export function validateAmount(amount: string, emptyError: string, isTooLarge = checks.verifyMax) {
  if (!amount) return emptyError
  if (!checks.isFloat(amount)) return '请输入正确的金额(保留小数点后面两位)'
  return isTooLarge(amount) ? '金额过大' : undefined
}

export const texts = {
  toDecimal: toTwoDecimals,
  /** Returns an amount with its currency: ￥12.5. Returns "" for undefined and 0. */
  formatMoney: (amount: unknown) => (amount ? yuan(amount) : ''),
  /** Returns the birthday in the number of an identity card, yyyy-MM-dd. The number must have 18 digits. */
  getBirthday: (id: string) => `${id.slice(6, 10)}-${id.slice(10, 12)}-${id.slice(12, 14)}`,
  /** Returns the person's name, "-" without one. */
  formatName: (person: { realName?: string } | undefined | null) => person?.realName || '-',

  // No page calls the functions below.
  /** Despite its name, returns whether a value is undefined. */
  isNan: (value: unknown) => value === undefined,
  /** Returns whether a value is truthy: true for an empty list too. */
  notEmpty: (value: unknown) => !!value,
  /** Returns whether a list contains a value. Compares them as texts, so 1 equals "1". */
  isInArray: (list: unknown[], value: unknown) => `,${list.join(',')},`.includes(`,${value},`),
}
