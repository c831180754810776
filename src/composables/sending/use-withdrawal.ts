import { useBadges, type BadgeChannel } from '@/composables/lists/use-badges'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { applications, otherApplications, type ApplicationKind } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { useServerAction } from './use-server-action'

export interface Withdrawable {
  /** the question that the user has to confirm first; without a question, `withdraw` runs at once */
  question?: string
  withdraw: (api: Api, no: string) => Promise<ResponseRecord<unknown>>
  /** the channel of the badges that show how many applications or orders the user has: they are updated afterwards */
  badge?: BadgeChannel
}

/**
 * Returns a function that withdraws an application, cancels an order or refunds an insurance policy, by its number.
 * Pages use `useWithdrawal` or `useOrderCancel`, which are built on this. `withdraw(api, no)` sends the request. If
 * there is a `question`, the user has to confirm it first. Afterwards the badges on the channel `badge` are updated.
 *
 * The function resolves to
 * - true after a success. A toast has shown the server's message, and the caller removes the row or closes the page;
 * - false if the user has declined, or has read that the request failed or that its outcome is unknown;
 * - undefined if an earlier call is still running.
 *
 * After a refusal, a failure or an unknown outcome, `reload` runs, because the application or order may have changed.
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
 * Returns a function that withdraws an application by its number. It asks the user to confirm first, except for a
 * matter. It resolves to
 * - true if the application is withdrawn. A toast has shown the server's message, and the caller removes the row or
 *   closes the page;
 * - false if the user has declined, or has read that the request failed or that its outcome is unknown;
 * - undefined if an earlier call is still running.
 *
 * After a refusal, a failure or an unknown outcome, `reload` runs, because the application may have changed.
 */
export const useWithdrawal = (kind: ApplicationKind | 'matter', reload: () => unknown) =>
  useCancellation(
    kind === 'matter' ? otherApplications.matter : { question: '确认取消该申请?', ...applications[kind] },
    reload,
  )
