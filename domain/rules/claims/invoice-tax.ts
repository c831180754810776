import { cents, isFloat } from '../../amounts'

/**
 * Returns the validation error for the tax on a special invoice (专票), undefined if the tax is valid. The tax is
 * required, and can be at most 17% of `amount`, the amount of the consumption record. "0.00" is valid, but "0" isn't:
 * see `isFloat`.
 */
export function validateTax(tax: string | number, amount: string | number): string | undefined {
  if (tax === '') return '请输入专票税额'
  if (!isFloat(tax)) return '请输入正确的专票税额(保留小数点后面两位)'
  return cents(tax) * 100 > cents(amount) * 17 ? '税额填写有误，无法提交' : undefined
}
