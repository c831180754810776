import { usePhone } from '@/phone'
import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm, SentKind } from '@/between-pages/sending'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { isSuccess } from '@/shared/outcomes'
import type { FormAtTap } from './form-at-tap'
import { settle, type Result } from './outcomes'
import { sentKinds } from './sent-kinds'
import { useSubmitBlockers, type SubmitBlocker } from './submit-blockers'
import { isLongAgo, useDelivery, type PendingForm } from './use-delivery'
import { usePendingStore } from './use-pending-store'
import { useBlockingAction } from './use-server-action'

interface NumberedFormOptions {
  /** for a change or a refund of tickets: the number of their flight order */
  of?: string
  /** resolves to the form's number, if another page has requested it with `handOn`. By default, this page requests it. */
  number?: Promise<string | undefined>
  /** the text that the user reads while they wait */
  msg?: string
}

interface Submission {
  /**
   * the form as the user has confirmed it, from `readForm`. If the form changes before it is sent, nothing is sent, and
   * the user reads why. After a lost response, only the same form is sent again, with the same number.
   */
  atTap: FormAtTap
  /**
   * Checks a new form under its number `no`, for example with a request to the server. The form is sent only after a
   * successful response, such as `{ retCode: RetCode.ok }`. After an error, the user reads its message. `check` resolves
   * to undefined if the user has cancelled, or has already read why the form can't be sent. It doesn't run for a retry:
   * the server may already have the form, and refuse it a second time.
   */
  check?: (no: string) => Promise<ResponseRecord<unknown> | undefined>
  /**
   * Returns promises that a new form waits for, such as `ready()` of `useOptionalData`. It doesn't run for a retry, which
   * has to be the same request: the server recognizes it by its content.
   */
  ready?: () => Promise<SubmitBlocker | undefined>[]
  /**
   * Loads again what the request only refers to, such as a rate plan, just before the form is sent: the server uses its
   * current version. If it differs from what the user has seen, updates the page and resolves to a message.
   *
   * `isRetry` is true if the same form was sent before. The server may have it already: return no message then because
   * of what the first try itself has changed.
   */
  terms?: (isRetry: boolean) => Promise<SubmitBlocker | undefined>
  /** Sends the form under the serial number `no`. Build the request here, from what the form shows now. */
  send: (no: string) => Promise<ResponseRecord<unknown>>
  /** Reloads what the page shows, after the server has refused the form. */
  reload?: () => unknown
}

/**
 * Submits a form under a serial number, such as an order or an application. The server accepts each number only once,
 * so the user can safely submit the form again after a lost response.
 *
 *     const { submit } = useNumberedForm('flight')
 *     const no = await submit({
 *       atTap: readForm(() => booking),
 *       send: (orderNo) => api.requestSilently('flyOrderCreate', { ...booking, orderNo }),
 *     })
 *     if (no) utils.open('components/order/done', { no, type: OrderSent.flight })
 *
 * While a form is pending, the user can't submit a different form of the same `kind`, on any page. After ten minutes, a
 * dialog asks whether to submit the new form anyway.
 */
export function useNumberedForm(kind: SentKind, { of, number: given, msg }: NumberedFormOptions = {}) {
  const {
    title,
    isThere,
    unknownOutcome,
    page,
    requestNumber = (api) => api.requestData('serialnoGet'),
  } = sentKinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  const busy = useBusy()
  const { hasPending, findPending, forgetPending, deliver } = useDelivery(
    async (sent) => isThere?.(api, sent),
    usePendingStore(kind),
  )
  const findBlocker = useSubmitBlockers()

  /** resolves to the number with which this page sends its form, until the server has accepted or refused the form */
  let reserved: Promise<string | undefined> | undefined = given ?? requestNumber(api)
  const number = async () => (await reserved) || (await (reserved = requestNumber(api)))
  /** Makes sure that the next form has another number than `used`. Returns whether this page's form had this number. */
  async function renewNumber(used: string): Promise<boolean> {
    const isOwn = (await reserved) === used
    if (isOwn) reserved = undefined
    return isOwn
  }

  /**
   * Like `findPending`. If a different form has been pending for ten minutes, the user decides whether to submit `text`
   * anyway.
   */
  async function findPendingOrAsk(text: string, hasAgreed = false): Promise<PendingForm> {
    const pending = await findPending(text)
    const { state, sent } = pending
    if (state !== 'blocked' || !isLongAgo(sent)) return pending
    // A closed page can't remove `sent` from the storage, and would find it again and again.
    if (!phone.alive()) return pending
    hasAgreed ||= await utils.confirm(`之前的${title}可能已提交，是否继续提交本次内容？`)
    if (!hasAgreed) return pending
    await renewNumber(sent.no)
    await forgetPending(sent.no)
    // Two forms can be pending: this page's own and that of another window. One answer is enough for both.
    return findPendingOrAsk(text, hasAgreed)
  }

  /** Tells the user that the server has `sent`, an earlier version of this form or another form, and opens its page. */
  async function showOther(sent: SentForm): Promise<void> {
    const isOwn = await renewNumber(sent.no)
    await phone.alert({
      message: isOwn
        ? '已提交成功，但可能是修改前的内容，请核对'
        : `之前的${title}已提交成功，本次内容尚未提交`,
    })
    // Close this page if its form was submitted, so that the user doesn't submit it again.
    if (isOwn) utils.pop()
    if (page) utils.follow(page(sent))
  }

  return {
    /** Resolves to a number for another page that sends the form; undefined if requesting it fails. */
    async handOn(): Promise<string | undefined> {
      const no = await number()
      reserved = undefined
      return no
    },

    /**
     * Finds out whether this form is a retry of a pending one. Call this function first if the page validates the form
     * or asks the user before it calls `submit`. Resolves to
     * - false for a new form,
     * - true for a retry: don't ask the user the same questions again,
     * - undefined if the form can't be submitted, or the server has it already. The user has been told: send nothing.
     *
     * If the server has the earlier form, `reload` runs, because the page may show outdated data.
     */
    async checkPending({ text }: FormAtTap, reload?: () => unknown): Promise<boolean | undefined> {
      if (!(await hasPending())) return false
      const { state, sent } = await busy(findPendingOrAsk(text), msg)
      if (state === 'new' || state === 'same') return state === 'same'
      if (state === 'blocked') return void utils.toast(unknownOutcome)
      if (state === 'arrived') {
        await renewNumber(sent.no)
        utils.toast('已提交成功')
        if (page) utils.follow(page(sent))
      } else await showOther(sent)
      await reload?.()
      return undefined
    },

    /**
     * Blocks the page and submits the form. Resolves to the form's number once the server has the form: the caller
     * shows the success. Otherwise resolves to undefined, and the caller shows nothing: the user cancelled, or has read
     * why this form wasn't submitted.
     */
    async submit({ atTap, check, ready, terms, send, reload }: Submission): Promise<string | undefined> {
      const { text, findError } = atTap
      let no: string | undefined

      async function run(): Promise<Result | undefined> {
        const { state, sent } = await findPendingOrAsk(text)
        if (state === 'blocked') return { state: 'unknown' }
        if (state === 'otherArrived') return void (await showOther(sent))
        if (state === 'arrived') {
          no = sent.no
          await renewNumber(no)
          return { state: 'confirmed', response: { retCode: RetCode.ok } }
        }
        const error = findError()
        if (error) return { state: 'unsent', reason: error }
        no = sent?.no ?? (await number())
        if (!no) return { state: 'unsent', reason: '未能获取单号，请稍后重试' }

        const checked = check && !sent ? await check(no) : { retCode: RetCode.ok }
        if (!checked) return undefined
        if (!isSuccess(checked)) {
          const { state, reason } = await settle(checked)
          return { state: state === 'refused' ? state : 'unsent', reason }
        }
        const blocker =
          (await findBlocker(atTap, () => (sent ? [] : (ready?.() ?? [])))) ??
          (await findBlocker(atTap, () => (terms ? [terms(!!sent)] : [])))
        if (blocker !== undefined) return { state: 'unsent', reason: blocker }

        const result = await deliver({ no, text, of }, async () => {
          const retMsg = findError()
          return retMsg ? { retCode: RetCode.noResponse, isUnsent: true, retMsg } : send(no!)
        })
        // After refusing a form, some servers don't accept its number again.
        if (result.state === 'confirmed' || result.state === 'refused') await renewNumber(no)
        return result
      }
      const reloadIfRefused = (state: Result['state']) => state === 'refused' && reload?.()
      const response = await act(run, { msg, unknownOutcome, reload: reloadIfRefused })
      return response && no
    },
  }
}
