import { usePhone } from '@/phone'
import { useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess } from '@/shared/outcomes'
import type { SentForm } from '@/shared/records/shared'
import type { SentKind } from '@/shared/tables/sending'
import { settle, type Result } from './outcomes'
import { sentKinds } from './sent-kinds'
import { useBusy } from './use-busy'
import { isLongAgo, useDelivery, type Pending } from './use-delivery'
import { usePendingStore } from './use-pending-store'
import { useBlockingAction } from './use-server-action'

interface Numbered {
  /** the order that the form belongs to */
  of?: string
  /** the number that another page has requested */
  handedOn?: () => Promise<string | undefined>
  msg?: string
  /** runs for an earlier form of this page that has arrived, in place of opening its page */
  onEarlier?: (no: string) => unknown
}

interface Submission {
  /** The form as its user sees it. To the server the same again is one form. */
  visibleForm: object
  /** Runs before each try. Returns undefined if the user cancelled. A retry repeats no questions. */
  check?: (attempt: {
    isRetry: boolean
    number: () => Promise<string>
  }) => Promise<ResponseRecord<unknown> | undefined>
  send: (no: string) => Promise<ResponseRecord<unknown>>
  /** runs if the server has refused the form */
  refused?: () => unknown
}

/**
 * Submits a form under a number that makes it idempotent, and returns the number once the server has the form. Only one
 * form of a kind is pending, on all pages: while its outcome is unknown, only the same form can be sent again. After ten
 * minutes the user decides.
 */
export function useNumberedForm(kind: SentKind, { of, handedOn, msg, onEarlier }: Numbered = {}) {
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

  /** the number of this page's form; "" once it has been used */
  let reserved = handedOn ? handedOn() : requestNumber(api)
  const number = async () => (await reserved) || (await (reserved = requestNumber(api))) || ''
  const useUp = () => void (reserved = Promise.resolve(''))

  async function look(text: string): Promise<Pending> {
    const pending = await delivery.look(text)
    if (pending.state !== 'blocked' || !isLongAgo(pending.sent)) return pending
    // Offline nothing can be sent, and online the outcome may be found out.
    const next = await requestNumber(api)
    if (!next || !(await utils.confirm(`之前的${title}结果未知，是否继续提交？`))) return pending
    await delivery.forget(pending.sent)
    reserved = Promise.resolve(next)
    return look(text)
  }
  /** The home page doesn't repeat what the user has read here. */
  const noteTold = (sent: SentForm) => store.write({ ...sent, isTold: true })

  async function showEarlierOutcome(sent: SentForm, now: string): Promise<void> {
    const isOwn = delivery.isOwn(sent)
    useUp()
    await delivery.forget(sent)
    if (sent.text === now) utils.toast('已提交成功')
    else if (isOwn) await phone.alert({ message: '已提交成功，但可能是修改前的内容，请核对' })
    else await phone.alert({ message: `之前的${title}已提交成功，本次内容尚未提交` })
    // This form stays as it is if another page's has arrived.
    if (onEarlier && (isOwn || sent.text === now)) onEarlier(sent.no)
    else if (page) utils.follow(page(sent))
  }

  return {
    /** Returns the number for a page that goes on with the form. */
    async handOn(): Promise<string> {
      const no = await number()
      useUp()
      return no
    },

    /** For a form with steps before its submission. The user is told if it is `blocked`, or if the pending one has `arrived`. */
    async begin(shown: object): Promise<Pending['state']> {
      if (!(await delivery.pending())) return 'new'
      const text = JSON.stringify(shown)
      const { state, sent } = await busy(look(text), msg)
      if (state === 'arrived') await showEarlierOutcome(sent, text)
      if (state === 'blocked') {
        utils.toast(unknownOutcome)
        await noteTold(sent)
      }
      return state
    },

    async submit({ visibleForm, check, send, refused }: Submission): Promise<string | undefined> {
      const text = JSON.stringify(visibleForm)

      async function run(): Promise<Result<SentForm> | undefined> {
        const { state, sent } = await look(text)
        if (state === 'arrived') return { state: 'confirmed', response: { retCode: RetCode.ok, data: sent } }
        if (state === 'blocked') return { state: 'unknown' }
        const takeNumber = async () => sent?.no || (await number())
        // No check can refuse what may have arrived.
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
        if (sent) return noteTold(sent)
        if (state !== 'refused') return undefined
        // A server may have used up the number of what it refused.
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
