import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm } from '@/between-pages/sending'
import { settle, type Result } from './outcomes'

/** Stores one pending form on the phone, for all pages. See `usePendingStore`. */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  /** Does nothing if a form with another number is stored, or if the calling page has been closed. */
  write(sent: SentForm): Promise<unknown>
  /** Does nothing in the same cases as `write`. */
  remove(sent: SentForm): Promise<unknown>
}

// `Math.abs`, because `time` is in the future if the phone's clock was set back.
const isWithin = (minutes: number, time: number) => Math.abs(Date.now() - time) < minutes * 60_000

/**
 * Returns whether a form that the server doesn't have yet may still arrive there: up to a minute after it was sent. If
 * `isAnswered` is true, the form can't arrive any more, because there was a response or the phone was offline.
 */
export const mayArrive = ({ time, isAnswered }: SentForm): boolean => !isAnswered && isWithin(1, time)

/**
 * Returns whether a form was sent more than ten minutes ago. If its outcome is still unknown then, the user can decide
 * to submit another form.
 */
export const isLongAgo = ({ time }: SentForm): boolean => !isWithin(10, time)

/**
 * Whether an earlier form is pending (`sent`), and what to do with the form that the user submits now:
 * - `new`: no form is pending. Validate the new form, and send it.
 * - `same`: the same form is pending. The server may have it already, or may still receive it. Send the form again, but
 *   don't ask the user the same questions again.
 * - `blocked`: a different form is pending. Tell the user, and send nothing.
 * - `arrived`: the server has the pending form, which may differ from the new one. Tell the user, and send nothing.
 */
export type PendingForm =
  { state: 'new'; sent?: undefined } | { state: 'same' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * Sends forms, and stores each one as pending until its outcome is known. While a form is pending, no other form is
 * sent. Pages use `useNumberedForm` or `useRowForm` instead.
 *
 * `isThere` has to check whether the server has a form, and resolves to undefined if that is unknown. Without `store`,
 * the pending form is forgotten when the page closes.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let ownForm: SentForm | undefined
  async function allPending(): Promise<SentForm[]> {
    const stored = await store?.read()
    return [ownForm?.no === stored?.no ? undefined : ownForm, stored].filter((sent) => sent !== undefined)
  }
  const keep = async (sent: SentForm) => {
    ownForm = sent
    await store?.write(sent)
  }
  async function forget(sent: SentForm): Promise<void> {
    if (ownForm?.no === sent.no) ownForm = undefined
    await store?.remove(sent)
  }

  async function findPending(text: string): Promise<PendingForm> {
    let pending: PendingForm = { state: 'new' }
    for (const sent of await allPending()) {
      const hasArrived = await isThere(sent)
      if (hasArrived) return { state: 'arrived', sent }
      if (hasArrived === false && !mayArrive(sent)) await forget(sent)
      // If two forms are pending, the new form is blocked even if it equals one of them: the other one may still
      // arrive.
      else if (sent.text !== text || pending.sent) pending = { state: 'blocked', sent }
      else pending = { state: 'same', sent }
    }
    return pending
  }

  return {
    /** Returns the pending form, without a request to the server. */
    pending: async (): Promise<SentForm | undefined> => (await allPending())[0],
    /**
     * Forgets a pending form, after `arrived`, or if the user wants to send the new form in spite of `blocked`. Then
     * call `findPending` again before you send the new form: with a `store`, a second form may be pending.
     */
    forget,
    /** Looks for a pending form before each submission. `text` is the new form as JSON. */
    findPending,
    /** Returns whether this page has sent the pending form. */
    isOwn: ({ no }: SentForm): boolean => ownForm?.no === no,

    /**
     * Sends the form with `send`. `form.no` is its serial number, "" if it has none. To send a pending form again, pass
     * the number of the pending form.
     *
     * If the outcome is `confirmed`, `response.data` is the sent form, not the server's data. If a different form is
     * pending, `send` doesn't run, and the outcome is `unknown`.
     */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result<SentForm>> {
      const pending = await allPending()
      // Another page may have sent its own form since the call of `findPending`.
      if (pending.some(({ no }) => no !== form.no)) return { state: 'unknown' }
      const [earlier] = pending
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await keep(sent)
      const response = await send()
      // This request can't arrive any more. If there was an earlier one, store that one again: it may still arrive.
      if (response.isUnsent || response.retCode !== RetCode.noResponse)
        await keep(earlier ?? { ...sent, isAnswered: true })
      const hasArrived = async () => {
        const { state, sent } = await findPending(form.text)
        return (state === 'arrived' && sent.no === form.no) || (ownForm ? undefined : false)
      }
      const result = await settle(response, hasArrived, !!earlier)
      const isOver = result.state === 'refused' || result.state === 'unsent'
      if (result.state === 'confirmed' || (isOver && !earlier)) await forget(sent)
      if (result.state === 'failed' && ownForm) return { state: 'unknown' }
      return {
        ...result,
        response: result.response && { ...result.response, data: sent },
        mayHaveArrived: !!ownForm,
      }
    },
  }
}
