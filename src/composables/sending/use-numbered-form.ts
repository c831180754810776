import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess } from '@/shared/outcomes'
import type { SentForm } from '@/shared/records/shared'
import type { SentKind } from '@/shared/tables/sending'
import { settle, type Result } from './outcomes'
import { sentKinds } from './sent-kinds'
import { useBusy } from './use-busy'
import { isLongAgo, useDelivery, type PendingForm } from './use-delivery'
import { usePendingStore } from './use-pending-store'
import { useBlockingAction } from './use-server-action'

interface NumberedFormOptions {
  /** for a change or a refund of tickets: the number of their flight order */
  of?: string
  /**
   * Set this if another page has already requested the form's number: the function resolves to that number. If it
   * resolves to "", this page requests a number when the user submits the form. Without `handedOn`, this page requests
   * a number when it opens.
   */
  handedOn?: () => Promise<string | undefined>
  /** the message that the user reads while they wait */
  msg?: string
  /**
   * Runs if the server already has this form from an earlier try. The user may have edited the form since then. `no` is
   * the number under which it arrived. By default its detail page opens.
   */
  onEarlier?: (no: string) => unknown
}

interface Submission {
  /** The form as the user sees it. If the pending form has the same content, the submission is a retry. */
  visibleForm: object
  /**
   * Checks the form before it is sent, for example with a request to the server. Returns
   * - a successful response, such as `{ retCode: RetCode.ok }`, to send the form;
   * - another response to send nothing: the user reads its message;
   * - undefined to send nothing if the user has cancelled or has read the reason already.
   *
   * `isRetry` is true if the same form was sent before: don't repeat questions that the user has answered then.
   * `number` returns the form's number. `check` doesn't run if the server may already have the form.
   */
  check?: (attempt: {
    isRetry: boolean
    number: () => Promise<string>
  }) => Promise<ResponseRecord<unknown> | undefined>
  send: (no: string) => Promise<ResponseRecord<unknown>>
  /** runs after the server has refused the form or a request of `check`, unless an earlier try is still pending */
  refused?: () => unknown
}

/**
 * Returns functions that submit a form under a serial number, so that the server accepts it only once.
 * - `submit({ visibleForm, check, send })` blocks the page, runs `check`, and then `send(no)` with the form's number.
 *   If `check` doesn't resolve to a successful response, nothing is sent. `submit` resolves to the number once the
 *   server has the form: the caller shows the success. Otherwise it resolves to undefined, and the caller shows
 *   nothing: the user cancelled, has read why it failed, or sees an earlier form that has turned out to have arrived.
 * - `checkPending(visibleForm)` finds out whether a form is pending. Call it first if the form has checks or questions
 *   before `submit`. If it resolves to `new` or `missing`, go on. After `unknown`, skip the checks and call `submit`.
 *   After `blocked` or `arrived`, stop: the user has read why.
 * - `handOn()` resolves to the form's number. Use it if another page submits the form: pass the number to that page,
 *   and return it there from the option `handedOn`.
 *
 * Only one form of a `kind` can be pending, on all pages together. Until its outcome is known, the user can only send
 * the same form again. After ten minutes they can decide to submit another one.
 *
 * If an earlier version of the form turns out to have arrived, its detail page opens, or `onEarlier(no)` runs instead.
 * For a change or a refund of tickets, `of` is the number of their flight order.
 */
export function useNumberedForm(kind: SentKind, { of, handedOn, msg, onEarlier }: NumberedFormOptions = {}) {
  const {
    title,
    isThere,
    unknownOutcome,
    done,
    page,
    requestNumber = (api) => api.requestData('serialnoGet'),
  } = sentKinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const act = useBlockingAction()
  const busy = useBusy()
  const store = usePendingStore(kind)
  const delivery = useDelivery(async (sent) => isThere?.(api, sent), store)

  /** resolves to the number that was requested for this form; "" once that number has been used */
  let reserved = handedOn ? handedOn() : requestNumber(api)
  /** Returns the reserved number, or requests a new one; "" if that fails. */
  const number = async () => (await reserved) || (await (reserved = requestNumber(api))) || ''
  const useUp = () => void (reserved = Promise.resolve(''))

  /**
   * Like `findPending` of `useDelivery`. But if another form has been pending for more than ten minutes, asks the user
   * whether to submit this one anyway. If they agree, forgets the other form.
   */
  async function findPending(text: string): Promise<PendingForm> {
    const pending = await delivery.findPending(text)
    if (pending.state !== 'blocked' || !isLongAgo(pending.sent)) return pending
    // Request the next number before asking the user. If that fails, the phone is offline, and nothing could be sent.
    const next = await requestNumber(api)
    if (!next || !(await utils.confirm(`之前的${title}结果未知，是否继续提交？`))) return pending
    await delivery.forget(pending.sent)
    reserved = Promise.resolve(next)
    return findPending(text)
  }
  /** Notes that the user knows of the unknown outcome, so that the home page doesn't report it again. */
  const markReported = (sent: SentForm) => store.write({ ...sent, isTold: true })

  /** Tells the user that a pending form has arrived, and opens its page. */
  async function showEarlierOutcome(sent: SentForm, currentText: string): Promise<void> {
    const isOwn = delivery.isOwn(sent)
    useUp()
    await delivery.forget(sent)
    if (sent.text === currentText) utils.toast('已提交成功')
    else if (isOwn) await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    else await phone.alert({ message: `之前的${title}已提交成功，本次内容尚未提交` })
    // `onEarlier` closes this form. Don't call it if the form that has arrived is a different one, sent by another
    // page: the user still has to submit this one.
    if (onEarlier && (isOwn || sent.text === currentText)) onEarlier(sent.no)
    else if (page) utils.follow(page(sent))
  }

  return {
    /**
     * Returns the form's number for another page that submits the form; "" if none can be requested. This page can't
     * use that number any more.
     */
    async handOn(): Promise<string> {
      const no = await number()
      useUp()
      return no
    },

    /**
     * Call this first if the form has checks or questions before `submit`, with the same `visibleForm`. Returns the
     * state of the pending form:
     * - `new`: no form is pending. Go on.
     * - `missing`: this form was sent before. Go on, but don't repeat questions to the user.
     * - `unknown`: this form was sent before and may have arrived. Call `submit` without any checks.
     * - `blocked`, `arrived`: stop. The user has been told that another form is pending, or that the pending form has
     *   arrived.
     */
    async checkPending(visibleForm: object): Promise<PendingForm['state']> {
      if (!(await delivery.pending())) return 'new'
      const text = JSON.stringify(visibleForm)
      const { state, sent } = await busy(findPending(text), msg)
      if (state === 'arrived') await showEarlierOutcome(sent, text)
      if (state === 'blocked') {
        utils.toast(unknownOutcome)
        await markReported(sent)
      }
      return state
    },

    async submit({ visibleForm, check, send, refused }: Submission): Promise<string | undefined> {
      const text = JSON.stringify(visibleForm)

      async function run(): Promise<Result<SentForm> | undefined> {
        const { state, sent } = await findPending(text)
        if (state === 'arrived') return { state: 'confirmed', response: { retCode: RetCode.ok, data: sent } }
        if (state === 'blocked') return { state: 'unknown' }
        const takeNumber = async () => sent?.no || (await number())
        // If the server may already have the form, send it again without a check: the response shows whether it has
        // arrived.
        const checked =
          check && state !== 'unknown'
            ? await check({ isRetry: !!sent, number: takeNumber })
            : { retCode: RetCode.ok }
        if (!checked) return undefined
        if (!isSuccess(checked)) {
          const { state, reason } = await settle(checked)
          return { state: state === 'refused' ? state : 'unsent', reason, mayHaveArrived: !!sent }
        }
        const no = await takeNumber()
        if (!no) return { state: 'unsent', reason: '未能获取申请单号，请稍后重试' }
        return delivery.deliver({ no, text, of }, () => send(no))
      }

      async function reload(state: Result['state']): Promise<unknown> {
        const sent = await delivery.pending()
        if (sent) return markReported(sent)
        if (state !== 'refused') return undefined
        // After refusing a form, some servers don't accept its number again: request a new one next time.
        useUp()
        return refused?.()
      }
      const sent = (await act(run, { msg, unknownOutcome, next: done, reload }))?.data
      if (!sent) return undefined
      if (sent.text !== text) return void (await showEarlierOutcome(sent, text))
      useUp()
      await delivery.forget(sent)
      return sent.no
    },
  }
}
