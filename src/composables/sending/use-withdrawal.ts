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
 * Takes back what was applied for or ordered, when its owner insists. True when the server agreed; after false it is
 * worth another look, since an approver may have been faster, or the answer was lost; nothing when nothing was sent.
 */
export function useTakeBack({ question, withdraw, badge }: Withdrawable) {
  const { api, utils } = useShared()
  const send = useSending()
  const countAnew = badge && useBadges(badge)

  return once(async (no: string): Promise<boolean | undefined> => {
    if (question && !(await utils.isMeant(question))) return undefined
    const answer = await send(() => withdraw(api, no))
    if (answer === undefined) return undefined
    // Also after a refusal: somebody may have decided, or only the answer was lost.
    void countAnew?.()
    if (!answer) return false
    utils.toast(answer.retMsg)
    return true
  })
}

export const useWithdrawal = (kind: ApplicationKind | 'matter') =>
  useTakeBack(kind === 'matter' ? requests.matter : { question: '确认取消该申请?', ...applications[kind] })
