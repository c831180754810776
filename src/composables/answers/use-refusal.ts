import { noLine } from '@/composables/sending/outcomes'
import { answered } from '@/shared/codes/answers'
import { isOneOf } from '@/shared/codes/code'
import { isAnswered, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Why the server doesn't tell or do it, in its own words. What goes with "200" tells that all went well. */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, answered.yes, answered.signedOut) ? '' : retMsg

/** What stands in place of something that was asked for. */
export interface Lack {
  text: string
  /** it may come when it is asked for again */
  mayHelp: boolean
}
/** Nobody knows why. */
export const unheard: Lack = { text: '加载失败，点击重试', mayHelp: true }
/** There is none; the server may say why. */
export const nothing = (text = ''): Lack => ({ text: text || '暂无数据', mayHelp: false })

/** Why a list that was asked for isn't there, in the server's own words where it has some; undefined once it has come. */
export function lackOf(answer: ResponseRecord): Lack | undefined {
  if (isAnswered(answer)) return undefined
  const reason = reasonIn(answer)
  if (!reason) return unheard
  const mayHelp = outcomeOf(answer) === 'unknown'
  return { text: mayHelp ? `${reason}\n点击重试` : reason, mayHelp }
}

/** Says why the server hasn't done what was asked; also that it hasn't answered at all, or has answered with nothing. */
export function useRefusal() {
  const { utils } = useServices()
  return (answer: ResponseRecord): void => {
    const reason = reasonIn(answer) || (outcomeOf(answer) === 'nothing' ? nothing().text : answer.retMsg)
    utils.toast(reason || (answer.retCode ? '' : noLine))
  }
}
