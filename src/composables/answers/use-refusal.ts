import { noLine } from '@/composables/sending/outcomes'
import { answered } from '@/shared/codes/answers'
import { isOneOf } from '@/shared/codes/code'
import { isAnswered, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Why the server doesn't tell or do it, in its own words. What goes with "200" tells that all went well. */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, answered.yes, answered.signedOut) ? '' : retMsg

/** Why there is nothing to show, in the server's own words where it has some; "" where another try may help. */
export const refusalOf = (answer: ResponseRecord): string =>
  reasonIn(answer) || (outcomeOf(answer) === 'nothing' ? '暂无数据' : '')

export const mayHelp = '加载失败，点击重试'

/** What stands in place of a list that was asked for, "" once it has come: why it is refused, or that another try may help. */
export const lackOf = (answer: ResponseRecord): string =>
  isAnswered(answer) ? '' : refusalOf(answer) || mayHelp

/** Says why the server hasn't done what was asked; also that it hasn't answered at all, or has answered with nothing. */
export function useRefusal() {
  const { utils } = useServices()
  return (answer: ResponseRecord): void =>
    utils.toast(refusalOf(answer) || answer.retMsg || (answer.retCode ? '' : noLine))
}
