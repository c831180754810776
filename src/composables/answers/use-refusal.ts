import { noLine } from '@/composables/sending/outcomes'
import { answered } from '@/shared/codes/answers'
import { isAnswered, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Why there is nothing to show, in the server's own words where it has some; "" where another try may help. */
export function refusalOf(answer: ResponseRecord): string {
  const { retCode, retMsg = '' } = answer
  const outcome = outcomeOf(answer)
  // What goes with "200" tells that all went well.
  if (outcome === 'nothing') return (retCode === answered.notFound && retMsg) || '暂无数据'
  return outcome === 'refused' && retCode !== answered.signedOut ? retMsg : ''
}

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
