import { useBadges, type BadgeChannel } from '@/composables/lists/use-badges'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { applications, otherApplications, type ApplicationKind } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { useServerAction } from './use-server-action'

export interface Withdrawable {
  /** asks the user to confirm; without it, `withdraw` runs at once */
  question?: string
  withdraw: (api: Api, no: string) => Promise<ResponseRecord<unknown>>
  /** the channel of the badges that show how many are left */
  badge?: BadgeChannel
}

/**
 * Returns a function that withdraws an application, or cancels or refunds an order, by its number. If there is a
 * `question`, it asks the user first.
 *
 * It resolves to true once the server has agreed, and has then shown the server's message: the caller removes the row
 * or closes the page. Otherwise it resolves to false: the user has declined, or has read the reason. `reload` runs
 * after a refusal, a failure or an unknown outcome: an approver may have been faster, or the response was lost.
 */
export function useCancellation({ question, withdraw, badge }: Withdrawable, reload?: () => unknown) {
  const { api, utils } = useShared()
  const runAction = useServerAction()
  const updateBadge = badge && useBadges(badge)

  return ignoreWhileRunning(async (no: string): Promise<boolean> => {
    if (question && !(await utils.confirm(question))) return false
    const response = await runAction(() => withdraw(api, no), {
      reload() {
        void updateBadge?.()
        return reload?.()
      },
    })
    if (!response) return false
    void updateBadge?.()
    utils.toast(response.retMsg)
    return true
  })
}

/**
 * Returns a function that withdraws an application by its number, after asking the user (a matter without asking). It
 * resolves to true once the server has agreed: the caller then removes the row or closes the page. Otherwise the user
 * knows why, and `reload` runs if the application may have changed.
 */
export const useWithdrawal = (kind: ApplicationKind | 'matter', reload: () => unknown) =>
  useCancellation(
    kind === 'matter' ? otherApplications.matter : { question: '确认取消该申请?', ...applications[kind] },
    reload,
  )
