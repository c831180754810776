import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { PagePath } from '@/shared/tables'
import { ignoreWhileRunning } from './ignore-while-running'
import { isOutcomeUnknown, settle, type Result } from './outcomes'
import { useBusy } from './use-busy'

interface Action {
  /** what the user reads while they wait */
  msg?: string
  /** The page that shows the outcome. Nothing is sent before its code is loaded: a success would look like a failure. */
  next?: PagePath
  /** what the user reads if the outcome is unknown: above all, where they can find out */
  unknownOutcome?: string
  /** Reloads what the page shows, if the server has refused the request or the outcome is unknown. */
  reload?: (state: Result['state']) => unknown
}

interface ServerActionOptions extends Action {
  /** Whether the server has done it, for a lost response; undefined if that can't be found out. */
  isDone?: () => Promise<boolean | undefined>
  /** The request is idempotent, and is retried once after a lost response. */
  isRepeatable?: boolean
}

export const unknownOutcomeText = (where: string) => `结果未知，请在“${where}”中查看`

/**
 * For what the server answers as the first time when it is sent again, but refuses once it was changed: a password or a
 * code that has served.
 */
export const retryUnchanged = { isRepeatable: true, unknownOutcome: '结果未知，请不要修改，再提交一次' }

/**
 * Runs one action at a time and blocks the page until its result is known. Returns the response if the action is
 * confirmed. Otherwise shows the reason and returns undefined. `run` returns undefined if the user cancelled.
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
      const prepared = async (): Promise<Result<T> | undefined> =>
        !next || (await phone.prepare(next))
          ? run()
          : { state: 'unsent', reason: '页面加载失败，请检查网络后重试' }
      const result = await busy(prepared(), msg)
      if (!result || result.state === 'confirmed') return result?.response
      const { state, reason, mayHaveArrived } = result
      if (state === 'unknown') utils.toast(unknownOutcome)
      else if (reason) utils.toast(mayHaveArrived ? `上次提交${unknownOutcome}（本次：${reason}）` : reason)
      if (state !== 'unsent') await reload?.(state)
      return undefined
    },
  )
}

/** The same for a single request. `send` may check and ask first, and returns undefined if the user cancelled. */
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
