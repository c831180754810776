// What forms check before they send, and the small texts of numbers and names.
// The checks answer yes or no; the page has the words.
import { isFloat, maxMoney, toCents, yuan } from '../utils/amounts'
import { isLonger } from '../utils/checks'

const cents = (amount: unknown) => Number(Number.parseFloat(String(amount)).toFixed(2))

const regions = new Set(
  '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 50 51 52 53 54 61 62 63 64 65 71 81 82 91'.split(
    ' ',
  ),
)
const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

function checkId(text: string): boolean {
  if (!/^\d{6}(18|19|20)?\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text)) return false
  if (!regions.has(text.slice(0, 2))) return false
  if (text.length < 18) return true
  const sum = weights.reduce((total, weight, place) => total + weight * Number(text[place]), 0)
  return '10X98765432'[sum % 11] === text[17]
}

export const checks = {
  checkPhone: (text: string) => /^1[345789]\d{9}$/.test(text),
  checkTel: (text: string) => /^(1[358]\d{9}|0\d{2,3}-?\d{7,8})$/.test(text),
  isEmail: (text: string) => /^\w+([-.]\w+)*@[A-Za-z\d]+([.-][A-Za-z\d]+)*\.[A-Za-z\d]+$/.test(text),
  /** Masked numbers pass. */
  isBankCard: (text: string) => /^[\d*-]{8,30}$/.test(text),
  isIDCard: (text: string) =>
    /^[1-9]\d{5}(18|19|[23]\d)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text),
  checkLen: isLonger,

  isFloat,
  payFloat: (text: string) => /^\d+(\.\d{1,3})?$/.test(text),
  verifyMax: (amount: unknown) => cents(amount) >= maxMoney.asked,
  verifyMax8: (amount: unknown) => cents(amount) > maxMoney.mealStandard,

  // No page calls these.
  checkId,
  checkPwd: (text: string) => !text || (/[A-Za-z]/.test(text) && /\d/.test(text)),
  serialNo: (text: string) => /^\d*$/.test(text),
  checkLength: (text: string | undefined) => isLonger(text, 200),
  checkLengthWithLength: isLonger,
  flyFloat: (text: string) => /^\d+(\.\d+)?$/.test(text) && /[1-9]/.test(text),
}

/** What is wrong with an amount of money that a form asks for; `missing` is said where there is none. */
export function validateAmount(amount: string, missing: string, isTooLarge = checks.verifyMax) {
  if (!amount) return missing
  if (!checks.isFloat(amount)) return '请输入正确的金额(保留小数点后面两位)'
  return isTooLarge(amount) ? '金额过大' : undefined
}

export const texts = {
  /** Two decimals, as in "12.50". */
  toDecimal: toCents,
  formatMoney: (amount: unknown) => (amount ? yuan(amount) : ''),
  getBirthday: (id: string) => `${id.slice(6, 10)}-${id.slice(10, 12)}-${id.slice(12, 14)}`,
  formatName: (person: { realName?: string } | undefined | null) => person?.realName || '-',

  // No page calls these.
  isNan: (value: unknown) => value === undefined,
  notEmpty: (value: unknown) => !!value,
  /** Whether a list holds a value, both read as texts. */
  isInArray: (list: unknown[], value: unknown) => `,${list.join(',')},`.includes(`,${value},`),
}
