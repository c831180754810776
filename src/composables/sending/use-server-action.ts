import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { PagePath } from '@/shared/tables'
import { ignoreWhileRunning } from './ignore-while-running'
import { isOutcomeUnknown, settle, type Result } from './outcomes'
import { useBusy } from './use-busy'

interface Action {
  /** what the user reads while they wait */
  msg?: string
  /**
   * The page that shows the outcome. Its code is loaded before anything is sent: if it couldn't be loaded after a
   * success, the user would take that for a failure.
   */
  next?: PagePath
  /** what the user reads if the outcome is unknown: above all, where they can find out */
  unknownOutcome?: string
  /**
   * Reloads what the page shows. Runs after a refusal, a failure or an unknown outcome, but not if nothing was sent.
   */
  reload?: (state: Result['state']) => unknown
}

interface ServerActionOptions extends Action {
  /**
   * Returns whether the server has done it; undefined if unknown. Runs only after a lost response or a server failure.
   */
  isDone?: () => Promise<boolean | undefined>
  /** The request is idempotent: `send` runs once more if the outcome is unknown. */
  isRepeatable?: boolean
}

/** Returns the message for an unknown outcome that names the page on which the user can find out. */
export const unknownOutcomeText = (pageTitle: string) => `结果未知，请在“${pageTitle}”中查看`

/**
 * Options for requests that use up a password or an SMS code. After a lost response the identical request is safe: the
 * server repeats its first response. It would refuse a changed one, so the user is asked not to edit the form.
 */
export const retryUnchanged = { isRepeatable: true, unknownOutcome: '结果未知，请不要修改，再提交一次' }

/**
 * Returns a function that runs one action at a time and blocks the page until its result is known. Everything that has
 * to be awaited belongs in `run`: checks, questions to the user, the request. `run` returns undefined if the user
 * cancelled. Read the form before the call, to send what was on the screen at the tap: `run` starts later if the code
 * of `next` has to load.
 *
 * The returned function resolves to the response if the result is `confirmed`. Otherwise it shows the reason, runs
 * `reload` where needed, and resolves to undefined.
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
 * Returns a function that sends one request to change something, and blocks the page until its outcome is known. `send`
 * may run checks and ask the user first, and returns undefined if the user cancelled.
 *
 * The returned function resolves to the response if the server has made the change; without data if only `isDone` has
 * shown that. Otherwise it resolves to undefined: the user cancelled, or has read the reason.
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
