// Validates the forms that change a password. The first rule that is broken decides the message.
import { checks } from '@/shared/utils/checks'

export interface PasswordChange {
  /** the mobile number with which the user signs in */
  loginNo: string
  oldPassword: string
  newPassword: string
  /** the new password, typed a second time */
  checkPwd: string
}

type Rule = [isWrong: (form: PasswordChange) => boolean, message: string]

const signIn: Rule[] = [
  [({ loginNo }) => !loginNo, '请输入您的手机号'],
  [({ oldPassword }) => !oldPassword, '请输入原始密码'],
  [({ newPassword }) => !newPassword, '请输入新的密码'],
  [({ newPassword }) => !checks.checkPwdLength(newPassword), '请输入6-20位新密码'],
  [({ newPassword }) => checks.checkLen(newPassword, 20), '新密码长度不能超过20位'],
  [({ checkPwd }) => !checkPwd, '请再次输入新密码'],
  [({ newPassword, checkPwd }) => newPassword !== checkPwd, '请再次确认重复密码'],
  [({ oldPassword, newPassword }) => newPassword === oldPassword, '新密码不能与旧密码一致'],
]

const payment: Rule[] = [
  [({ loginNo }) => !loginNo, '请输入您的手机号'],
  [({ oldPassword }) => !oldPassword, '请输入原始密码'],
  [({ oldPassword }) => !checks.checkPayPwd(oldPassword), '请输入6位原始密码'],
  [({ newPassword }) => !newPassword, '请输入6位新密码'],
  [({ newPassword }) => !checks.checkPayPwd(newPassword), '密码长度要求6位'],
  [({ checkPwd }) => !checkPwd, '请确认新密码'],
  [({ newPassword, checkPwd }) => newPassword !== checkPwd, '请再次确认重复密码'],
  [({ oldPassword, newPassword }) => newPassword === oldPassword, '新密码不能与旧密码相同'],
]

const firstError = (rules: Rule[]) => (form: PasswordChange) => rules.find(([isWrong]) => isWrong(form))?.[1]

/** Returns the first validation error, or undefined if there is none. */
export const validateSignInPassword = firstError(signIn)
/** Returns the first validation error, or undefined if there is none. */
export const validatePaymentPassword = firstError(payment)
