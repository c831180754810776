import { usePhone } from '@/phone'
import { noConnectionText } from '@/composables/sending/outcomes'
import { useShared, type Api } from '@/shared'

/**
 * Why a form can't be submitted: a message for the user, or the names of optional data that couldn't be loaded. If only
 * optional data is missing, the user is asked whether to submit the form without it.
 */
export type SubmitBlocker = string | { missing: string | string[] }

/** The word on the form's button. Messages contain this word too, such as 是否继续提交？ */
export type SubmitWord = '提交' | '保存'

/**
 * For data that a form should have, but can be submitted without, such as the travel allowance. `name` is the data's
 * name in messages, such as 差旅补贴.
 *
 * `fetchData(request)` has to load the data: `request` is `api.request`, or `api.requestSilently` for a retry. It
 * resolves to false if the outcome is unknown, and otherwise to true, even if the server has no data.
 */
export function useOptionalData(name: string, fetchData: (request: Api['request']) => Promise<boolean>) {
  const { api } = useShared()
  let isKnown = Promise.resolve(true)
  return {
    /**
     * Loads the data, and resolves to the result of `fetchData`. Call it when the form opens, but only if the form
     * needs the data: without this call, `ready` resolves to undefined at once.
     */
    load: () => (isKnown = fetchData(api.request)),
    /**
     * Waits for the data. If loading has failed, tries once more, without error messages. Call it when the user submits
     * the form, and pass its promise to `useSubmission` (option `ready`) or `useSubmitBlockers` (`waits`).
     */
    async ready(): Promise<SubmitBlocker | undefined> {
      if (!(await isKnown)) isKnown = fetchData(api.requestSilently)
      return (await isKnown) ? undefined : { missing: name }
    },
  }
}

interface SubmitChecks {
  /** what the form waits for, such as `ready()` of `useOptionalData` */
  waits: Promise<SubmitBlocker | undefined>[]
  /**
   * Returns the form as the user sees it. If the form changes during the check, the result is a message that asks the
   * user to check the form.
   */
  read: () => unknown
  /** the form at the time when the user tapped the button, as JSON; by default the form at the time of the call */
  atTap?: string
  /** Returns the form's validation error. */
  check?: () => string | undefined
}

/**
 * Returns a function to call when the user submits a form: `await findBlocker({ waits, read, check })`. If only
 * optional data is missing, it asks the user whether to go on. It resolves to undefined if the form can be submitted,
 * to "" if the user has cancelled, and otherwise to a message that the caller shows. `act` is the word on the form's
 * button.
 */
export function useSubmitBlockers(act: SubmitWord = '提交') {
  const { native } = usePhone()
  const { utils } = useShared()
  /** The user has agreed to submit this `form` (as JSON) without the `missing` data. Don't ask them again. */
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
