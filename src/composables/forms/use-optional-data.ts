// Optional data: a form waits for it before it is submitted, but can be submitted without it if the user agrees.
import { usePhone } from '@/phone'
import { noConnectionText } from '@/composables/sending/outcomes'
import { useShared, type Api } from '@/shared'

/**
 * Why a form can't be submitted: a message for the user, or the names of optional data that couldn't be loaded. The
 * user decides whether to go on without them.
 */
export type SubmitBlocker = string | { missing: string | string[] }

/** the word on the form's button. Messages contain it too, such as 是否继续提交？ */
export type SubmitWord = '提交' | '保存'

/**
 * For data that a form can be submitted without. Returns two functions:
 * - `load()` loads the data. Call it when the form opens.
 * - `ready()` waits for the data, and loads it again if that has failed. Call it when the user submits the form, and
 *   pass the promise on: in the option `ready` of `useSubmission`, or in `waits` of the function that
 *   `useSubmitBlockers` returns. If the data is still missing, the user is asked whether to submit the form without it.
 *
 * `fetchData(request)` loads the data with the function `request`. It has to resolve to false if the outcome is
 * unknown, and otherwise to true, even if the server has no data. `name` is the data's name in the question to the
 * user, such as 差旅补贴.
 */
export function useOptionalData(name: string, fetchData: (request: Api['request']) => Promise<boolean>) {
  const { api } = useShared()
  let isKnown = Promise.resolve(true)
  return {
    load: () => (isKnown = fetchData(api.request)),
    /**
     * Waits for the data, and retries silently if loading has failed. Resolves to `{ missing: name }` if the data is
     * still missing, otherwise to undefined.
     */
    async ready(): Promise<SubmitBlocker | undefined> {
      if (!(await isKnown)) isKnown = fetchData(api.requestSilently)
      return (await isKnown) ? undefined : { missing: name }
    },
  }
}

interface SubmitChecks {
  /**
   * the data for which the form waits, such as `ready()` of `useOptionalData`. Each promise resolves to a reason why
   * the form can't be submitted, or to undefined.
   */
  waits: Promise<SubmitBlocker | undefined>[]
  /** returns the form as the user sees it. If the form changes while data loads, the user is asked to check it. */
  read: () => unknown
  /** the form when the user tapped the button, as JSON; by default the form as it is now */
  atTap?: string
  /** returns the form's validation error, undefined if the form is valid */
  check?: () => string | undefined
}

/**
 * Returns a function that finds out why a form can't be submitted: `findBlocker({ waits, read, check })`. It resolves
 * to a message, which the caller shows, or to "" if the user has cancelled. It resolves to undefined if the form can be
 * submitted.
 *
 * - `waits` are promises such as `ready()` of `useOptionalData`. Each resolves to undefined, or to a reason why the
 *   form can't be submitted: a message, or `{ missing: name }` for optional data that couldn't be loaded. If only
 *   optional data is missing, the user is asked whether to go on without it, but only once while the form is unchanged.
 * - `read` returns the form. If the form changes during the call, the message asks the user to check it. If you call
 *   `findBlocker` some time after the user's tap, also pass `atTap`: the form at the tap, as JSON.
 * - `check` returns the form's validation error, undefined if there is none.
 *
 * `act` is the word on the form's button.
 */
export function useSubmitBlockers(act: SubmitWord = '提交') {
  const { native } = usePhone()
  const { utils } = useShared()
  /**
   * When the user agrees to submit the form without some optional data, this keeps the names of the data, and the form
   * as JSON. The user isn't asked again until the form changes or other data is missing.
   */
  let accepted = { missing: [] as string[], form: '' }

  return async ({
    waits,
    read,
    atTap = JSON.stringify(read()),
    check,
  }: SubmitChecks): Promise<string | undefined> => {
    const validate = () =>
      check?.() ?? (JSON.stringify(read()) === atTap ? undefined : `表单内容已更新，请核对后${act}`)
    const blockers = await Promise.all(waits)
    const error = blockers.find((blocker) => typeof blocker === 'string') ?? validate()
    const missing = blockers.flatMap((blocker) => (typeof blocker === 'object' ? blocker.missing : []))
    const isAccepted = accepted.form === atTap && missing.every((name) => accepted.missing.includes(name))
    if (error || !missing.length || isAccepted) return error
    if ((await native.network.isNetworkAvailable()) === 'false') return noConnectionText
    if (!(await utils.confirm(`未能获取${missing.join('、')}，是否继续${act}？`))) return ''
    accepted = { missing, form: atTap }
    return validate()
  }
}
