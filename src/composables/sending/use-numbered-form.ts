import { usePhone } from '@/phone'
import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm, SentKind } from '@/between-pages/sending'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { isSuccess, noConnectionText } from '@/shared/outcomes'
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
  /**
   * Resolves to the form's number, if another page has already requested it. By default, the number is requested when
   * the page opens. Pass `async () => ''` to request the number only when the user submits the form.
   */
  handedOn?: () => Promise<string | undefined>
  /** the text that the user reads while they wait */
  msg?: string
  /**
   * Runs if the server already has the form from an earlier try, which had the number `no`. The user has read a message
   * about this. By default, the form's detail page opens.
   */
  onEarlier?: (no: string) => unknown
}

interface Submission {
  /**
   * the form as the user has confirmed it, from `readForm`. If the form changes before it is sent, nothing is sent, and
   * the user reads why. After a lost response, only the same form is sent again, with the same number.
   */
  atTap: FormAtTap
  /**
   * Checks a new form, for example with a request to the server. The form is sent only after a successful response, such
   * as `{ retCode: RetCode.ok }`. After an error, the user reads its message. `check` resolves to undefined if the user
   * has cancelled, or has already read why the form can't be sent. It doesn't run for a retry: the server may already
   * have the form, and refuse it a second time.
   *
   * `number` resolves to the form's number, "" if requesting it fails.
   */
  check?: (number: () => Promise<string>) => Promise<ResponseRecord<unknown> | undefined>
  /**
   * Returns promises that a new form waits for, such as `ready()` of `useOptionalData`. It doesn't run for a retry, which
   * has to be the same request: the server recognizes it by its content.
   */
  ready?: () => Promise<SubmitBlocker | undefined>[]
  /**
   * Loads again what the request only refers to, such as a rate plan, just before the form is sent: the server uses its
   * current version. Resolves to a message if it differs from what the user has seen.
   *
   * `isRetry` is true if the same form was sent before. The server may have it already: return no message then because
   * of what the first try itself has changed.
   */
  terms?: (isRetry: boolean) => Promise<SubmitBlocker | undefined>
  /** Sends the form under the serial number `no`. Build the request here, from what the form shows now. */
  send: (no: string) => Promise<ResponseRecord<unknown>>
  /**
   * Reloads what the page shows, after the server has refused the form, or if the form can't be sent as the user has
   * confirmed it. After the server's refusal, it doesn't run while an earlier try is still pending.
   */
  refused?: (isByServer: boolean) => unknown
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
export function useNumberedForm(kind: SentKind, { of, handedOn, msg, onEarlier }: NumberedFormOptions = {}) {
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
  const store = usePendingStore(kind)
  const delivery = useDelivery(async (sent) => isThere?.(api, sent), store)
  const findBlocker = useSubmitBlockers()

  /** resolves to the number that was requested for this form; "" once that number has been used */
  let reserved = handedOn ? handedOn() : requestNumber(api)
  /** Returns the reserved number, or requests a new one; "" if that fails. */
  const number = async () => (await reserved) || (await (reserved = requestNumber(api))) || ''
  const useUp = () => void (reserved = Promise.resolve(''))

  /**
   * Looks for a pending form. If a form other than `text` has been pending for more than ten minutes, asks the user
   * whether to submit the new form anyway.
   */
  async function findPending(text: string): Promise<PendingForm> {
    const pending = await delivery.findPending(text)
    if (pending.state !== 'blocked' || !isLongAgo(pending.sent)) return pending
    // Nothing can be sent without a number. So request the next number before asking the user.
    const next = await requestNumber(api)
    if (!next || !(await utils.confirm(`之前的${title}可能已提交，是否继续提交本次内容？`))) return pending
    await delivery.forget(pending.sent)
    reserved = Promise.resolve(next)
    return findPending(text)
  }
  /** Stores that the user has read about the unknown outcome, so that the home page doesn't show it again. */
  const markReported = (sent: SentForm) => store.write({ ...sent, isTold: true })

  /** Tells the user that a pending form has arrived. Then calls `onEarlier`, or opens the page of that form. */
  async function showEarlierOutcome(sent: SentForm, currentText: string): Promise<void> {
    const isOwn = delivery.isOwn(sent)
    useUp()
    await delivery.forget(sent)
    if (sent.text === currentText) utils.toast('已提交成功')
    else if (isOwn) await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    else await phone.alert({ message: `之前的${title}已提交成功，本次内容尚未提交` })
    // `onEarlier` closes this page. Don't call it if only another page's form has arrived: the form on this page isn't
    // submitted yet.
    if (onEarlier && (isOwn || sent.text === currentText)) onEarlier(sent.no)
    else if (page) utils.follow(page(sent))
  }

  return {
    /**
     * Resolves to the form's number, "" if requesting it fails. Call this function if another page submits the form,
     * and pass the number to that page, for its option `handedOn`.
     */
    async handOn(): Promise<string> {
      const no = await number()
      useUp()
      return no
    },

    /**
     * Finds out whether an earlier form of this `kind` is pending: `PendingForm` says what to do then. Call this
     * function first if the page validates the form or asks the user before it calls `submit`. After `blocked` and
     * `arrived`, the user has already been told.
     */
    async checkPending({ text }: FormAtTap): Promise<PendingForm['state']> {
      if (!(await delivery.pending())) return 'new'
      const { state, sent } = await busy(findPending(text), msg)
      if (state === 'arrived') await showEarlierOutcome(sent, text)
      if (state === 'blocked') {
        utils.toast(unknownOutcome)
        await markReported(sent)
      }
      return state
    },

    /**
     * Blocks the page and submits the form. Resolves to the form's number once the server has the form: the caller
     * shows the success. Otherwise resolves to undefined, and the caller shows nothing: the user cancelled, or has read
     * why this form wasn't submitted.
     */
    async submit({ atTap, check, ready, terms, send, refused }: Submission): Promise<string | undefined> {
      const { text } = atTap

      async function run(): Promise<Result<SentForm> | undefined> {
        const { state, sent } = await findPending(text)
        if (state === 'arrived') return { state: 'confirmed', response: { retCode: RetCode.ok, data: sent } }
        if (state === 'blocked') return { state: 'unknown' }
        const checked = check && !sent ? await check(number) : { retCode: RetCode.ok }
        if (!checked) return undefined
        if (!isSuccess(checked)) {
          const { state, reason } = await settle(checked)
          return { state: state === 'refused' ? state : 'unsent', reason }
        }
        const blocker =
          (await findBlocker(atTap, () => (sent ? [] : (ready?.() ?? [])))) ??
          (await findBlocker(atTap, () => (terms ? [terms(!!sent)] : [])))
        if (blocker === '') return undefined
        if (blocker) {
          if (blocker !== noConnectionText) await refused?.(false)
          return { state: 'unsent', reason: blocker, mayHaveArrived: !!sent }
        }
        const no = sent?.no || (await number())
        if (!no) return { state: 'unsent', reason: '未能获取单号，请稍后重试' }
        return delivery.deliver({ no, text, of }, async () => {
          const retMsg = atTap.findError()
          return retMsg ? { retCode: RetCode.noResponse, isUnsent: true, retMsg } : send(no)
        })
      }

      async function reload(state: Result['state']): Promise<unknown> {
        const sent = await delivery.pending()
        if (sent) return markReported(sent)
        if (state !== 'refused') return undefined
        // After refusing a form, some servers don't accept its number again: request a new one next time.
        useUp()
        return refused?.(true)
      }
      const sent = (await act(run, { msg, unknownOutcome, reload }))?.data
      if (!sent) return undefined
      if (sent.text !== text) return void (await showEarlierOutcome(sent, text))
      useUp()
      await delivery.forget(sent)
      return sent.no
    },
  }
}
