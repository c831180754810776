import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { PagePath } from '@/shared/tables'
import { ignoreWhileRunning } from './ignore-while-running'
import { retryOnce, settle, type Result } from './outcomes'
import { useBusy } from './use-busy'

/** The comment of `useServerAction` explains these options. */
interface Action {
  msg?: string
  next?: PagePath
  unknownOutcome?: string
  reload?: (state: Result['state']) => unknown
}

interface ServerActionOptions extends Action {
  isDone?: () => Promise<boolean | undefined>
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
export const retryUnchanged = { isRepeatable: true, unknownOutcome: '结果未知，请不要修改，再提交一次' }

/**
 * Returns a function that blocks the page while an action runs: `act(run, options)`. Use it in composables that find
 * out the outcome of a request by themselves, usually with `settle`. Pages use `useServerAction` instead.
 *
 * `run` sends the request, and can check the form or ask the user first. `run` resolves to the outcome as a `Result`,
 * or to undefined if the user cancelled.
 *
 * `act` resolves to the response if the outcome is `confirmed`. The caller then tells the user about the success.
 * Otherwise `act` resolves to undefined, and the caller needn't show anything: a toast has shown the reason, the user
 * has cancelled, or an earlier call is still running. For the options, see `useServerAction`.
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
      // Load the code of the page `next` first. If that fails, send nothing: `next` couldn't open after a success.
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
 * Returns a function that sends one request to change something, and blocks the page until the outcome is known:
 * `runAction(send, options)`. `send` sends the request and resolves to the response. It can also check the form or ask
 * the user first: if the user cancels, `send` resolves to undefined.
 *
 * `runAction` resolves to the response if the server has made the change. The caller then tells the user about the
 * success. Otherwise `runAction` resolves to undefined, and the caller needn't show anything: a toast has shown the
 * reason, the user has cancelled, or an earlier call is still running.
 *
 * Options:
 * - `msg`: the text that the user reads while they wait, by default 正在提交中，请稍候.
 * - `next`: the page that the caller opens after a success. Its code is loaded before `send` runs. If that fails,
 *   nothing is sent.
 * - `unknownOutcome`: the toast after an unknown outcome, by default 结果未知，请核对后再操作. It should tell the user
 *   what to do.
 * - `reload`: reloads what the page shows. It runs after a refusal, a failure or an unknown outcome, but not if nothing
 *   was sent.
 * - `isDone`: checks with the server whether the change was made, and resolves to undefined if that is unknown. It runs
 *   after a lost response or a failure. If it resolves to true, `runAction` resolves to a response without data.
 * - `isRepeatable`: set this if the request is idempotent. If the outcome is unknown, `send` then runs a second time.
 *   So ask the user before you call `runAction`, not in `send`.
 */
export function useServerAction() {
  const act = useBlockingAction()
  return <T>(
    send: () => Promise<ResponseRecord<T> | undefined>,
    { isDone, isRepeatable, ...action }: ServerActionOptions = {},
  ): Promise<ResponseRecord<T> | undefined> =>
    act(async () => {
      const response = await (isRepeatable ? retryOnce(send) : send())
      return response && settle(response, isDone)
    }, action)
}
