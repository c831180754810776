import { noLine } from '@/composables/sending/outcomes'
import { answered } from '@/shared/codes/answers'
import { isOneOf } from '@/shared/codes/code'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Why the server won't do or show what was asked, in its own words; "" where another try may help. */
export const refusalOf = ({ retCode, retMsg }: ResponseRecord): string =>
  isOneOf(retCode, answered.yes, answered.signedOut, answered.none) ? '' : retMsg || ''

export const mayHelp = '加载失败，点击重试'

/** What stands in place of what was asked for, "" once it has come: why it is refused, or that another try may help. */
export const lackOf = (answer: ResponseRecord): string =>
  answer.retCode === answered.yes ? '' : refusalOf(answer) || mayHelp

/** Says why the server hasn't done what was asked; also that it hasn't answered at all, or has answered with nothing. */
export function useRefusal() {
  const { utils } = useServices()
  return ({ retCode, retMsg, data }: ResponseRecord): void => {
    const isEmpty = retCode === answered.yes && data === undefined && !retMsg
    utils.toast(isEmpty ? '未能获取数据，请稍后重试' : (retMsg ?? (retCode ? '' : noLine)))
  }
}
