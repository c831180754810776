import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { PagePath } from '@/shared/tables'
import { ignoreWhileRunning } from './ignore-while-running'
import { isOutcomeUnknown, settle, type Result } from './outcomes'
import { useBusy } from './use-busy'

interface Action {
  /** the message that the user reads while they wait */
  msg?: string
  /**
   * The page that shows the outcome. Its code is loaded first, and nothing is sent if that fails: if the page couldn't
   * open after a success, the user would think that the request has failed.
   */
  next?: PagePath
  /** the message if the outcome is unknown: it should tell the user what to do */
  unknownOutcome?: string
  /**
   * Reloads what the page shows. Runs after a refusal, a failure or an unknown outcome, but not if nothing was sent.
   */
  reload?: (state: Result['state']) => unknown
}

interface ServerActionOptions extends Action {
  /**
   * Returns whether the server has made the change; undefined if unknown. Runs only after a lost response or a server
   * failure.
   */
  isDone?: () => Promise<boolean | undefined>
  /** The request is idempotent: if its outcome is unknown, `send` runs a second time. */
  isRepeatable?: boolean
}

/**
 * Returns the message for an unknown outcome: 结果未知，请在“我的订单”中查看. `pageTitle` is the title of the page
 * where the user can look up the outcome.
 */
export const unknownOutcomeText = (pageTitle: string) => `结果未知，请在“${pageTitle}”中查看`

/**
 * Options of `useServerAction` for requests that change a password or use up an SMS code. After a lost response, the
 * same request is sent again, and the server repeats its first response. But it refuses a changed request, because the
 * old password or the code isn't valid any more. So the message asks the user not to edit the form.
 */
export const retryUnchanged = { isRepeatable: true, unknownOutcome: '结果未知，请不要修改，再提交一次' }

/**
 * Returns a function that runs an action, blocks the page meanwhile, and shows why the action has failed:
 * `act(run, { msg, next, unknownOutcome, reload })`. Most pages need `useServerAction`, which is built on this.
 * - `run` does everything that has to be awaited: checks, questions to the user, the request. It resolves to the
 *   outcome, in most cases that of `settle`, or to undefined if the user cancelled.
 * - `msg` is the text that the user reads while they wait.
 * - `next` is the page that the caller opens after a success. Its code is loaded before `run` starts, and the form may
 *   change in that time. So read the form before you call `act`, not in `run`.
 * - `unknownOutcome` is the toast after an unknown outcome: it should tell the user what to do.
 * - `reload` runs after a refusal, a failure or an unknown outcome, but not if nothing was sent.
 *
 * `act` resolves to the response if the outcome is `confirmed`: the caller shows the success. Otherwise it resolves to
 * undefined: the user cancelled, a toast has shown the reason, or another action was still running.
 */
export function useBlockingAction() {
  const phone = usePhone()
  const { utils } = useShared()
  const busy = useBusy()

  return ignoreWhileRunning(
    async <T>(
      run: () => Promise<Result<T> | undefined>,
      { msg = '正在提交中，请稍候', next, unknownOutcome = '结果未知，请核对后再操作', reload }: Action,
    ): Promise<ResponseRecord<T> | undefined> => {
      const prepareAndRun = async (): Promise<Result<T> | undefined> =>
        !next || (await phone.prepare(next))
          ? run()
          : { state: 'unsent', reason: '页面加载失败，请检查网络后重试' }
      const result = await busy(prepareAndRun(), msg)
      if (!result || result.state === 'confirmed') return result?.response
      const { state, reason, mayHaveArrived } = result
      if (state === 'unknown') utils.toast(unknownOutcome)
      else if (reason) utils.toast(mayHaveArrived ? `上次提交${unknownOutcome}（本次：${reason}）` : reason)
      if (state !== 'unsent') await reload?.(state)
      return undefined
    },
  )
}

/**
 * Returns a function that sends one request to change something, and blocks the page until its outcome is known:
 * `runAction(send, options)`. `send` resolves to the response. It may run checks and ask the user first, and resolves
 * to undefined if the user cancelled.
 *
 * `runAction` resolves to the response if the server has made the change: the caller shows the success. Otherwise it
 * resolves to undefined: the user cancelled, has read why it failed, or another action was still running.
 *
 * Options:
 * - `msg`: the text that the user reads while they wait.
 * - `next`: the page that the caller opens after a success. If its code can't be loaded, nothing is sent.
 * - `unknownOutcome`: the toast after an unknown outcome. It should tell the user what to do.
 * - `reload`: reloads what the page shows, after a refusal, a failure or an unknown outcome.
 * - `isDone`: checks after a lost response or a server failure whether the change was made. If it was, `runAction`
 *   resolves to a response without data.
 * - `isRepeatable`: if the outcome is unknown, `send` runs a second time. So ask the user before the call, and not in
 *   `send`.
 */
export function useServerAction() {
  const act = useBlockingAction()
  return <T>(
    send: () => Promise<ResponseRecord<T> | undefined>,
    { isDone, isRepeatable, ...action }: ServerActionOptions = {},
  ): Promise<ResponseRecord<T> | undefined> =>
    act(async () => {
      let response = await send()
      if (isRepeatable && response && isOutcomeUnknown(response)) response = await send()
      return response && settle(response, isDone)
    }, action)
}
