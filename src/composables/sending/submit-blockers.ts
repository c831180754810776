import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { noConnectionText } from '@/shared/outcomes'
import type { FormAtTap } from './form-at-tap'

/**
 * Why a form can't be submitted: a message for the user, or the names of data that couldn't be loaded. If only data is
 * missing, the user is asked whether to submit the form without it.
 */
export type SubmitBlocker = string | { missing: string | string[] }

/**
 * Returns a function to call when the user submits a form: `await findBlocker(atTap, () => waits)`. It validates the
 * form, waits for `waits`, such as `ready()` of `useOptionalData`, and checks that the form hasn't changed meanwhile. If
 * only optional data is missing, it asks the user whether to go on.
 *
 * It resolves to undefined if the form can be submitted, to "" if the user has cancelled, and otherwise to a message
 * that the caller shows.
 */
export function useSubmitBlockers() {
  const { native } = usePhone()
  const { utils } = useShared()
  /** the missing data without which the user has agreed to submit the `form` (as JSON): don't ask them again */
  let accepted = { missing: [] as string[], form: '' }

  return async (
    atTap: FormAtTap,
    startWaits: () => Promise<SubmitBlocker | undefined>[],
  ): Promise<string | undefined> => {
    const { text, act, findError } = atTap
    const invalid = findError()
    if (invalid) return invalid
    const blockers = await Promise.all(startWaits())
    const error = blockers.find((blocker) => typeof blocker === 'string') ?? findError()
    const missing = blockers.flatMap((blocker) => (typeof blocker === 'object' ? blocker.missing : []))
    if (accepted.form !== text) accepted = { missing: [], form: text }
    if (error || missing.every((name) => accepted.missing.includes(name))) return error
    if ((await native.network.isNetworkAvailable()) === 'false') return noConnectionText
    if (!(await utils.confirm(`未能获取${missing.join('、')}，是否继续${act}？`))) return ''
    accepted.missing.push(...missing)
    return findError()
  }
}
