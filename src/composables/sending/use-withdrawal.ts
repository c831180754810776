import { useBadges, type BadgeChannel } from '@/composables/lists/use-badges'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { applications, requests, type ApplicationKind } from './applications'
import { once } from './once'
import { useSending } from './use-sending'

export interface Withdrawable {
  /** without one it is taken back at once */
  question?: string
  withdraw: (api: Api, no: string) => Promise<ResponseRecord<unknown>>
  /** where the badges hear how many there are afterwards */
  badge?: BadgeChannel
}

/**
 * Takes back what was applied for or ordered, when its owner insists. Answers whether the server agreed: an approver may
 * have been faster, or the answer was lost, and the page has a look again.
 */
export function useTakeBack({ question, withdraw, badge }: Withdrawable, lookAgain?: () => unknown) {
  const { api, utils } = useShared()
  const send = useSending()
  const countAnew = badge && useBadges(badge)

  return once(async (no: string): Promise<boolean> => {
    if (question && !(await utils.isMeant(question))) return false
    const answer = await send(() => withdraw(api, no), {
      lookAgain() {
        void countAnew?.()
        return lookAgain?.()
      },
    })
    if (!answer) return false
    void countAnew?.()
    utils.toast(answer.retMsg)
    return true
  })
}

export const useWithdrawal = (kind: ApplicationKind | 'matter', lookAgain: () => unknown) =>
  useTakeBack(
    kind === 'matter' ? requests.matter : { question: '确认取消该申请?', ...applications[kind] },
    lookAgain,
  )
