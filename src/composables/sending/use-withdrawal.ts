import { useBadges, type BadgeChannel } from '@/composables/lists/use-badges'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { applications, otherApplications, type ApplicationKind } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { useServerAction } from './use-server-action'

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
export function useCancellation({ question, withdraw, badge }: Withdrawable, reload?: () => unknown) {
  const { api, utils } = useShared()
  const runAction = useServerAction()
  const updateBadge = badge && useBadges(badge)

  return ignoreWhileRunning(async (no: string): Promise<boolean> => {
    if (question && !(await utils.confirm(question))) return false
    const answer = await runAction(() => withdraw(api, no), {
      reload() {
        void updateBadge?.()
        return reload?.()
      },
    })
    if (!answer) return false
    void updateBadge?.()
    utils.toast(answer.retMsg)
    return true
  })
}

export const useWithdrawal = (kind: ApplicationKind | 'matter', reload: () => unknown) =>
  useCancellation(
    kind === 'matter' ? otherApplications.matter : { question: '确认取消该申请?', ...applications[kind] },
    reload,
  )
