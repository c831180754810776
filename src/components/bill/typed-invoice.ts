import { checks } from '@/shared/business/validators'

interface TypedInvoice {
  /** the invoice's code (发票代码) */
  code: string
  /** the invoice's number (发票号码) */
  no: string
  /** the amount without tax, as typed */
  amount: string
  date: string
  /** the last six digits of the invoice's check code (校验码), "" for a special invoice */
  vCode: string
  /** the text that the user has read from the captcha (验证码) */
  captchaCode: string
}

/** Returns the first validation error of an invoice that the user has typed in. */
export function validateTypedInvoice({
  code,
  no,
  amount,
  date,
  vCode,
  captchaCode,
}: TypedInvoice): string | undefined {
  if (!code) return '请输入发票代码'
  if (!no) return '请输入发票号码'
  if (!amount) return '请输入发票金额'
  if (Number(amount) === 0) return '金额不能为0'
  if (!checks.isFloat(amount)) return '请输入正确的金额(保留小数点后面两位)'
  if (!date) return '请输入发票日期'
  if (!captchaCode) return '请输入验证码'
  if (no.length !== 8) return '发票号码的长度必须是8位'
  if (vCode && vCode.length !== 6) return '校验码的长度必须是6位'
  return /^\d+$/.test(code + no) ? undefined : '发票代码和发票号码只能是数字'
}
