import { RetCode } from '@/shared/codes/ret-code'
import type { ResponseRecord } from '@/shared/records/response'
import type { SentForm } from '@/shared/records/shared'
import { settle, type Result } from './outcomes'

/**
 * Storage for one pending form, which all windows share. `write` and `remove` do nothing if another window's form is
 * stored.
 */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  write(sent: SentForm): Promise<unknown>
  remove(sent: SentForm): Promise<unknown>
}

/**
 * Returns whether a time is less than `minutes` before or after now. It is after now if the clock has been set back.
 */
const isWithin = (minutes: number, time: number) => Math.abs(Date.now() - time) < minutes * 60_000

/**
 * Returns whether a form that the server doesn't have yet may still arrive. That is possible for a minute after a try
 * without a response.
 */
export const mayArrive = ({ time, isAnswered }: SentForm): boolean => !isAnswered && isWithin(1, time)

/**
 * Returns whether a form was sent more than ten minutes ago. Its outcome may stay unknown for ever, so the user decides
 * whether another form is sent.
 */
export const isLongAgo = ({ time }: SentForm): boolean => !isWithin(10, time)

/**
 * The result of `look` of `useDelivery`: which form is pending when the user submits a form. `sent` is the pending
 * form.
 * - `new`: no form is pending.
 * - `missing`: the same form is pending. The server doesn't have it, but it may still arrive.
 * - `unknown`: the same form is pending, and may have arrived.
 * - `blocked`: another form is pending.
 * - `arrived`: the server has the pending form, whether it is the same one or another.
 */
export type PendingForm =
  | { state: 'new'; sent?: undefined }
  | { state: 'missing' | 'unknown' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * Returns functions that send forms, only one at a time. A form is pending from its first try until a response or
 * `isThere` shows its outcome. `isThere` checks whether the server has the form, and returns undefined if unknown.
 * Without a `store`, the pending form is forgotten when its page closes.
 *
 * Call `look` before each submission: it returns which form is pending. If the state is `new`, call `deliver`. If it is
 * `missing` or `unknown`, call `deliver` with the pending form's number. Otherwise don't send the form. Call `forget`
 * once the user knows that the pending form has arrived.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let ownForm: SentForm | undefined
  /**
   * Returns the pending forms: this page's own, and the stored one if it is different. They differ if another window
   * has removed this page's form from the store and then sent its own.
   */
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

  /**
   * Finds out which form is pending. Call it before the form with this text is submitted. Forgets pending forms that
   * the server doesn't have and that can't arrive any more.
   */
  async function look(text: string): Promise<PendingForm> {
    let pending: PendingForm = { state: 'new' }
    for (const sent of await allPending()) {
      const hasArrived = await isThere(sent)
      if (hasArrived) return { state: 'arrived', sent }
      if (hasArrived === false && !mayArrive(sent)) await forget(sent)
      // While two forms are pending, neither is sent again.
      else if (sent.text !== text || pending.sent) pending = { state: 'blocked', sent }
      else pending = { state: hasArrived === undefined ? 'unknown' : 'missing', sent }
    }
    return pending
  }

  return {
    /**
     * Returns the pending form; undefined if there is none. If two forms are pending, returns the one that this page
     * has sent.
     */
    pending: async (): Promise<SentForm | undefined> => (await allPending())[0],
    forget,
    look,
    /** Returns whether this page has sent the pending form. */
    isOwn: ({ no }: SentForm): boolean => ownForm?.no === no,

    /**
     * Sends a new form, or the pending one again. If another form is pending, sends nothing and returns the state
     * `unknown`. If the result is confirmed, `data` of its response is the sent form.
     */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result<SentForm>> {
      const pending = await allPending()
      // Another window may have sent its own form since the call of `look`.
      if (pending.some(({ no }) => no !== form.no)) return { state: 'unknown' }
      const [earlier] = pending
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await keep(sent)
      const response = await send()
      // This try can't arrive later if it was never sent, or if there was a response. But an earlier try still can.
      if (response.isUnsent || response.retCode !== RetCode.noResponse)
        await keep(earlier ?? { ...sent, isAnswered: true })
      const hasArrived = async () => {
        const { state, sent } = await look(form.text)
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
