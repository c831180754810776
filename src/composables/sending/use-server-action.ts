import type { ResponseRecord } from '#domain/records/response'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { retryOnce, settle, type Result } from './outcomes'

interface Action {
  /** the text that the user reads while they wait, by default 正在提交中，请稍候 */
  msg?: string
  /**
   * the toast after an unknown outcome, by default 结果未知，请核对后再操作. It should tell the user what to do. It begins
   * with 结果未知 if a form can be sent again: after a refused retry, 上次提交 is put before it.
   */
  unknownOutcome?: string
  /** Reloads what the page shows, after a refusal, a failure or an unknown outcome, but not if nothing was sent. */
  reload?: (state: Result['state']) => unknown
}

interface ServerActionOptions extends Action {
  /**
   * Checks with the server whether the change was made, after a lost response or a failure. Resolves to undefined if
   * this is unknown. If `isDone` resolves to true, the caller gets a response without data.
   */
  isDone?: () => Promise<boolean | undefined>
  /** whether the request is idempotent: after an unknown outcome, `send` then runs a second time */
  isRepeatable?: boolean
}

/**
 * Returns the message for an unknown outcome, such as 结果未知，请在“我的订单”中查看. `pageTitle` is the title of the
 * page on which the user can look up the outcome, such as 我的订单.
 */
export const unknownOutcomeText = (pageTitle: string) => `结果未知，请在“${pageTitle}”中查看`

/**
 * Options of `useServerAction` for requests that change a password or use up an SMS code. If the outcome is unknown, a
 * toast asks the user to submit the form again without changes. The server repeats its first response to the same form,
 * but refuses an edited form, because the old password or the SMS code is no longer valid.
 */
export const retryUnchanged = { isRepeatable: true, unknownOutcome: '结果未知，请保持内容不变，再提交一次' }

/**
 * Returns a function that blocks the page while an action runs, and shows errors to the user: `act(run, options)`. Use
 * it in composables that find out the outcome of a request by themselves, usually with `settle`. Pages use
 * `useServerAction` instead.
 *
 * `run` sends the request, and can check the form or ask the user first. It resolves to undefined if the user
 * cancelled.
 *
 * `act` resolves to the response if the server has made the change, and otherwise to undefined. While an earlier call
 * is running, `act` does nothing and resolves to undefined.
 */
export function useBlockingAction() {
  const { utils } = useShared()
  const busy = useBusy()

  return ignoreWhileRunning(
    async <T>(
      run: () => Promise<Result<T> | undefined>,
      { msg = '正在提交中，请稍候', unknownOutcome = '结果未知，请核对后再操作', reload }: Action,
    ): Promise<ResponseRecord<T> | undefined> => {
      const result = await busy(run(), msg)
      if (!result) return undefined
      if (result.state === 'confirmed') {
        utils.forgetReceived()
        return result.response
      }
      const { state, reason, refusal } = result
      const unknown = refusal ? `${refusal}（上次提交${unknownOutcome}）` : unknownOutcome
      utils.toast(state === 'unknown' ? unknown : reason)
      if (state !== 'unsent') await reload?.(state)
      return undefined
    },
  )
}

/**
 * Returns a function that sends one request to change something, and blocks the page until the outcome is known:
 * `runAction(send, options)`.
 *
 * `runAction` resolves to the response if the server has made the change: the caller tells the user about the success.
 * Otherwise it resolves to undefined, and the caller needn't show anything: a toast has shown the reason, or an earlier
 * call is still running.
 */
export function useServerAction() {
  const act = useBlockingAction()
  return <T>(
    send: () => Promise<ResponseRecord<T>>,
    { isDone, isRepeatable, ...action }: ServerActionOptions = {},
  ): Promise<ResponseRecord<T> | undefined> =>
    act(async () => settle(await (isRepeatable ? retryOnce(send) : send()), isDone), action)
}
