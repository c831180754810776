import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { PagePath } from '@/shared/tables'
import { failure, isRefusal, isUnsure, noLine } from './outcomes'
import { useBusy } from './use-busy'

interface Sending {
  /** what the user reads while he waits */
  msg?: string
  /** Whether the server has done it, where its answer was lost; undefined when nobody can tell. */
  isDone?: () => Promise<boolean | undefined>
  /** The same again does no harm, and is asked for once more where the answer was lost. */
  isRepeatable?: boolean
  /** The page that tells the outcome. Nothing goes out before its code is here: what was done would look failed. */
  next?: PagePath
  /** what he is told when nobody can tell: above all, where he finds out himself */
  unsure?: string
  /** Reads again what the page shows, where it was sent and the server hasn't done it, as far as anybody knows. */
  lookAgain?: () => unknown
}

export const unsureText = (where: string) => `结果未知，请在“${where}”中查看`

/**
 * For what the server answers as the first time when it is sent again, but refuses once it was changed: a password or a
 * code that has served.
 */
export const sentAgain = { isRepeatable: true, unsure: '结果未知，请不要修改，再提交一次' }

/**
 * Has the server do something, once, and holds the page from the tap to the outcome: `run` holds all that is awaited
 * on the way, be it checks, questions or the drawing of a number, and takes what it sends before the first of them.
 * It answers nothing when the user has thought better of it. Whoever sends hears the answer where the thing is done, and
 * nothing otherwise: the user knows why by then.
 */
export function useSending() {
  const phone = usePhone()
  const { utils } = useShared()
  const busy = useBusy()
  let isRunning = false

  async function outcome<T>(
    run: () => Promise<ResponseRecord<T> | undefined>,
    { isDone, isRepeatable, next, unsure = '结果未知，请核对后再操作' }: Sending,
  ): Promise<ResponseRecord<T> | 'undone' | undefined> {
    if (next && !(await phone.prepare(next))) {
      utils.toast('页面加载失败，请检查网络后重试')
      return undefined
    }
    let answer = await run()
    if (isRepeatable && answer && isUnsure(answer)) answer = await run()
    if (!answer || answer.retCode === answered.yes) return answer
    const { mayStand } = answer
    /** Why nothing has come of this try. Whoever reads that alone takes an earlier one for refused, too. */
    const tell = (reason: string) => utils.toast(mayStand ? `上次提交${unsure}（本次：${reason}）` : reason)
    if (answer.retCode === answered.signedOut) {
      // An ended session leads to the sign-in page, which says all; a server may use the same code for a refusal.
      if (answer.retMsg) tell(answer.retMsg)
      return undefined
    }
    if (answer.isUnsent) {
      tell(answer.retMsg ?? noLine)
      return undefined
    }
    // A server may have acted though it tells of a failure, unless it has refused.
    const found = isRefusal(answer) ? false : await isDone?.()
    if (found) return { retCode: answered.yes }
    // Once a server has answered, it won't do later what it hasn't done by then.
    const isOver = !isUnsure(answer) || (found === false && answer.retCode !== answered.none)
    if (isOver) tell(answer.retMsg || failure)
    else utils.toast(unsure)
    return 'undone'
  }

  return async <T>(
    run: () => Promise<ResponseRecord<T> | undefined>,
    sending: Sending = {},
  ): Promise<ResponseRecord<T> | undefined> => {
    if (isRunning) return undefined
    isRunning = true
    try {
      const answer = await busy(outcome(run, sending), sending.msg ?? '正在提交中，请稍候')
      if (answer !== 'undone') return answer
      await sending.lookAgain?.()
      return undefined
    } finally {
      isRunning = false
    }
  }
}
