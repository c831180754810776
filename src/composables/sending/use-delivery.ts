import { RetCode } from '@/shared/codes/ret-code'
import type { ResponseRecord } from '@/shared/records/response'
import type { SentForm } from '@/shared/records/shared'
import { settle, type Result } from './outcomes'

/** Stores one pending form for all pages. See `usePendingStore`. */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  write(sent: SentForm): Promise<unknown>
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

/** The result of `findPending`: see `useDelivery`. `sent` is the pending form. */
export type PendingForm =
  | { state: 'new'; sent?: undefined }
  | { state: 'missing' | 'unknown' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * The base of `useNumberedForm` and `useRowForm`, which pages use. Returns functions that send a form and store it as
 * pending until its outcome is known. While a form is pending, no other form is sent.
 *
 * `isThere` has to check whether the server has a form, and resolves to undefined if that is unknown. `store` keeps the
 * pending form. Without `store`, the pending form is forgotten when the page closes.
 *
 * Before each submission, call `findPending(text)` with the form as JSON. It resolves to `{ state, sent }`: `sent` is
 * the pending form, and `state` is
 * - `new`: no form is pending. Call `deliver({ no, text }, send)`. `no` is the form's serial number, "" if it has none.
 * - `missing`: the same form is pending. The server doesn't have it yet, but the earlier request may still arrive. Send
 *   the form again with the same number: `deliver({ no: sent.no, text }, send)`.
 * - `unknown`: the same form is pending, and the server may have it. Send the form again as for `missing`, but without
 *   validating it first.
 * - `blocked`: a different form is pending. Tell the user, and send nothing. If the user wants to send the new form
 *   anyway, call `forget(sent)`, and then `findPending` again: with a `store`, a second form may be pending.
 * - `arrived`: the server has the pending form, which may differ from the new one. Tell the user, call `forget(sent)`,
 *   and send nothing.
 *
 * It is safe to send a numbered form again, because the server refuses used numbers. A form without a number may be
 * saved twice: `useRowForm` therefore has the option `mayDuplicate`.
 *
 * `deliver` calls `send`, and resolves to the outcome as a `Result`. If the outcome is `confirmed`, `response.data` is
 * the sent form, not the server's data. If a different form is pending, `deliver` doesn't call `send`, and the outcome
 * is `unknown`.
 *
 * `pending()` resolves to the pending form, or to undefined if there is none, without a request to the server.
 * `isOwn(sent)` returns whether this page has sent the pending form.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let ownForm: SentForm | undefined
  /** Returns the pending forms: the one that this page has sent, and the stored one if another page has sent it. */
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
      else pending = { state: hasArrived === undefined ? 'unknown' : 'missing', sent }
    }
    return pending
  }

  return {
    pending: async (): Promise<SentForm | undefined> => (await allPending())[0],
    forget,
    findPending,
    isOwn: ({ no }: SentForm): boolean => ownForm?.no === no,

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
