import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import type { PagePath } from '@/shared/tables'
import { once } from './once'
import { isUnsure, settle, type Result } from './outcomes'
import { useBusy } from './use-busy'

interface Action {
  /** what the user reads while they wait */
  msg?: string
  /** The page that shows the outcome. Nothing is sent before its code is loaded: a success would look like a failure. */
  next?: PagePath
  /** what the user reads if the outcome is unknown: above all, where they can find out */
  unsure?: string
  /** Reloads what the page shows, if the server has refused the request or the outcome is unknown. */
  lookAgain?: (state: Result['state']) => unknown
}

interface Sending extends Action {
  /** Whether the server has done it, for a lost response; undefined if that can't be found out. */
  isDone?: () => Promise<boolean | undefined>
  /** The request is idempotent, and is retried once after a lost response. */
  isRepeatable?: boolean
}

export const unsureText = (where: string) => `结果未知，请在“${where}”中查看`

/**
 * For what the server answers as the first time when it is sent again, but refuses once it was changed: a password or a
 * code that has served.
 */
export const sentAgain = { isRepeatable: true, unsure: '结果未知，请不要修改，再提交一次' }

/**
 * Runs one action at a time and blocks the page until its result is known. Returns the response if the action is
 * confirmed. Otherwise shows the reason and returns undefined. `run` returns undefined if the user cancelled.
 */
export function useBlockingAction() {
  const phone = usePhone()
  const { utils } = useShared()
  const busy = useBusy()

  return once(
    async <T>(
      run: () => Promise<Result<T> | undefined>,
      { msg = '正在提交中，请稍候', next, unsure = '结果未知，请核对后再操作', lookAgain }: Action,
    ): Promise<ResponseRecord<T> | undefined> => {
      const prepared = async (): Promise<Result<T> | undefined> =>
        !next || (await phone.prepare(next))
          ? run()
          : { state: 'unsent', reason: '页面加载失败，请检查网络后重试' }
      const result = await busy(prepared(), msg)
      if (!result || result.state === 'confirmed') return result?.response
      const { state, reason, mayHaveArrived } = result
      if (state === 'unknown') utils.toast(unsure)
      else if (reason) utils.toast(mayHaveArrived ? `上次提交${unsure}（本次：${reason}）` : reason)
      if (state !== 'unsent') await lookAgain?.(state)
      return undefined
    },
  )
}

/** The same for a single request. `send` may check and ask first, and returns undefined if the user cancelled. */
export function useSending() {
  const act = useBlockingAction()
  return <T>(
    send: () => Promise<ResponseRecord<T> | undefined>,
    { isDone, isRepeatable, ...action }: Sending = {},
  ): Promise<ResponseRecord<T> | undefined> =>
    act(async () => {
      let response = await send()
      if (isRepeatable && response && isUnsure(response)) response = await send()
      return response && settle(response, isDone)
    }, action)
}
