import { usePhone } from '@/phone'
import { useSubmitBlockers, type SubmitBlocker } from '@/composables/forms/use-optional-data'
import { usePageParams, useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import type { RequestOf } from '@/shared/operations'
import { rowsOf } from '@/shared/outcomes'
import { applications, otherApplications } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { useBusy } from './use-busy'
import { useNumberedForm } from './use-numbered-form'

const kinds = { ...applications, ...otherApplications }
type Kinds = typeof kinds

interface SubmissionOptions<Kind extends keyof Kinds> {
  /** Returns the first validation error, as a message for the user; undefined if the form is valid. */
  check: () => string | undefined
  /**
   * Returns promises that the form waits for before it is sent. Each resolves to undefined, or to a reason why the form
   * can't be sent.
   */
  ready?: () => Promise<SubmitBlocker | undefined>[]
  /** Returns the request that submits the form, without the application's number. */
  form: () => Omit<RequestOf<Kinds[Kind]['add']>, Kinds[Kind]['number']>
  /**
   * Returns the form as the user sees it; by default the same as `form`. If it changes between the tap and the
   * submission, nothing is sent, and the user is asked to check the form.
   */
  visibleForm?: () => object
  /** runs after all checks, just before the form is sent */
  beforeSend?: () => void
  /** runs once the server has the form, before the page closes */
  afterSent?: () => void
}

/**
 * Returns a function without arguments that submits an application's form. Call it when the user taps the button. It
 * - shows the validation error that `check` returns, if there is one, and stops;
 * - waits for the promises of `ready`, such as those of `useOptionalData`;
 * - calls `beforeSend`, and sends the result of `form` with a new application number;
 * - after a success, calls `afterSent` and opens the result page. Matters and quota applications have no result page:
 *   their form just closes.
 *
 * If the form isn't submitted, it stays open: the user cancelled, or has read why. If an earlier try has arrived, or
 * another window has resubmitted the same rejected application, that application's page opens instead.
 *
 * `visibleForm` returns the form as the user sees it, by default the result of `form`. If it is the same as in an
 * earlier try, the submission counts as a retry.
 */
export function useSubmission<Kind extends keyof Kinds>(kind: Kind, options: SubmissionOptions<Kind>) {
  const { check, ready, form, visibleForm = form, beforeSend, afterSent } = options
  const row = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const { type } = usePageParams(applications.loan.form, applications.claim.form, applications.trip.form)
  const busy = useBusy()
  const findBlocker = useSubmitBlockers()
  const { submit } = useNumberedForm(kind, {
    msg: '正在提交中，请稍候',
    onEarlier: (no) => finish(no, true),
  })
  const lists = 'lists' in row ? phone.channel(row.lists) : undefined
  const sendForm = api.requestSilently as (name: string, record: object) => Promise<ResponseRecord>

  /** Returns the number of the rejected application that this form resubmits; "" if there is none. */
  const originOf = (record: object) => ('origApplyNo' in record ? String(record.origApplyNo) : '')

  /**
   * Looks for a new application by which another window has already resubmitted the application `rejected`. Returns its
   * number, or undefined if it isn't among the user's newest ten.
   */
  async function successorOf(rejected: string): Promise<string | undefined> {
    if (!rejected || !('read' in row)) return undefined
    for (const no of (await rowsOf(row.listNumbers(api, 1, 10))) ?? [])
      if ((await row.read(api, no))?.lastApply === rejected) return no
    return undefined
  }

  /**
   * Closes the form of a submitted application, and opens the result page if there is one. With `isEarlier` the
   * application was submitted before, and its detail page opens instead.
   */
  function finish(no: string, isEarlier = false) {
    const record = form()
    afterSent?.()
    if (!('lists' in row)) {
      if (row.successText) utils.toast(row.successText)
      return utils.pop()
    }
    const replaced = originOf(record)
    if (replaced) lists?.post({ result: row.message, no: replaced })
    if (isEarlier) {
      utils.pop()
      return utils.open(row.detail, { no })
    }
    // On iPhones the form stays open below the result page, and both close when the user leaves that page. On other
    // phones, close the form now.
    if (phone.environment.platform !== 'iOS') utils.pop()
    utils.open('components/expense/done', { from: row.code, no, type })
  }

  /**
   * Returns why the form can't be sent: a message, or "" if the user cancelled. Returns undefined if it can be sent. A
   * validation error is returned at once, without waiting for `ready`.
   */
  const findError = async (atTap: string): Promise<string | undefined> =>
    check() ?? findBlocker({ waits: ready?.() ?? [], read: visibleForm, atTap, check })

  /**
   * The last submitted form. The user may return to it, for example on iPhones. If they submit it unchanged, it isn't
   * sent again.
   */
  let submitted: { no: string; text: string } | undefined

  return ignoreWhileRunning(async () => {
    const atTap = visibleForm()
    let record = form()
    const text = JSON.stringify(atTap)
    if (submitted?.text === text) return finish(submitted.no)
    const wasValid = !check()
    let successor: string | undefined
    const no = await submit({
      visibleForm: atTap,
      async check() {
        const reason = await findError(text)
        record = form()
        if (reason === undefined) return { retCode: RetCode.ok }
        // The form was valid at the tap, but isn't any more. Another window may have resubmitted the same rejected
        // claim: the consumption records then belong to the new claim, and are missing here.
        if (wasValid && check()) successor = await successorOf(originOf(record))
        if (!successor) utils.toast(reason)
        return undefined
      },
      send(no) {
        beforeSend?.()
        return sendForm(row.add, { [row.number]: no, ...record })
      },
      async refused() {
        successor = await busy(successorOf(originOf(record)), '请稍候')
      },
    })
    if (no) {
      submitted = { no, text }
      return finish(no)
    }
    if (!successor) return
    utils.toast('该申请已重新提交')
    finish(successor, true)
  })
}
