import type { ResponseRecord } from '#domain/records/response'
import { useBadges, type BadgeChannel } from '@/composables/lists/use-badges'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useShared, type Api } from '@/shared'
import { applications, otherApplications, type ApplicationKind } from './applications'
import { useServerAction } from './use-server-action'

/** How to withdraw, cancel or refund something. */
export interface Withdrawable {
  /** the question that the user has to confirm first. Without it, the request is sent at once. */
  question?: string
  withdraw: (api: Api, no: string) => Promise<ResponseRecord<unknown>>
  /** the channel of the badges that are updated after the request, whatever its outcome */
  badge?: BadgeChannel
}

/**
 * Returns a function that withdraws an application, cancels an order or refunds an insurance policy, by its number.
 * Pages use `useWithdrawal` or `useOrderCancel` instead. The function resolves to
 * - true after a success. A toast has shown the server's message, and the caller removes the row or closes the page;
 * - false if the user has declined, or has read in a toast that the request failed or that its outcome is unknown;
 * - undefined if an earlier call is still running.
 *
 * `reload` runs after a refusal, a failure or an unknown outcome, because the application or order may have changed.
 */
export function useCancellation({ question, withdraw, badge }: Withdrawable, reload: () => unknown) {
  const { api, utils } = useShared()
  const runAction = useServerAction()
  const updateBadge = badge && useBadges(badge)

  return ignoreWhileRunning(async (no: string): Promise<boolean> => {
    if (question && !(await utils.confirm(question))) return false
    const response = await runAction(() => withdraw(api, no), {
      reload() {
        void updateBadge?.()
        return reload()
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
 * matter, and resolves to true after a success. For other results and for `reload`, see `useCancellation`.
 */
export const useWithdrawal = (kind: ApplicationKind | 'matter', reload: () => unknown) =>
  useCancellation(
    kind === 'matter' ? otherApplications.matter : { question: '确认取消该申请?', ...applications[kind] },
    reload,
  )
