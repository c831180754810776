import { loanStates } from '#domain/states/loans'
import { tones } from '@/shared/tones'

/**
 * Returns the icon, colour and name of a loan's state, as props for the widgets `list-loan-apply-item` and
 * `list-search`. `state` can also be a `ClaimState`, for a claim that offsets a loan.
 *
 * All props are undefined for an unknown state. The states `settled` and `writtenOff` have no icon.
 */
export function loanCardStatus(state: string) {
  const states: Partial<Record<string, (typeof loanStates)[keyof typeof loanStates]>> = loanStates
  const { name, row, card } = states[state] ?? {}
  const { icon, tone, name: text } = { name, ...row, ...card }
  return { statusimg: icon, statuscolor: tone && tones[tone], statustxt: text }
}
