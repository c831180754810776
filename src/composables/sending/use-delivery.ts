import { RetCode } from '@/shared/codes/ret-code'
import type { ResponseRecord } from '@/shared/records/response'
import type { SentForm } from '@/shared/records/shared'
import { settle, type Result } from './outcomes'

/** Stores the pending form for all windows. Another window's form is never overwritten or removed. */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  write(sent: SentForm): Promise<unknown>
  remove(sent: SentForm): Promise<unknown>
}

/**
 * Returns whether a time is less than `minutes` away, in the past or in the future: the clock may have been set back.
 */
const isWithin = (minutes: number, time: number) => Math.abs(Date.now() - time) < minutes * 60_000

/**
 * Returns whether a form that the server doesn't have may still arrive: for a minute after a try without a response.
 */
export const mayArrive = ({ time, isAnswered }: SentForm): boolean => !isAnswered && isWithin(1, time)

/**
 * Returns whether a form was sent more than ten minutes ago. Its outcome may stay unknown for ever, so the user decides
 * whether another form is sent.
 */
export const isLongAgo = ({ time }: SentForm): boolean => !isWithin(10, time)

/**
 * The pending form, as `look` finds it before a form is submitted:
 * - `new`: nothing is pending.
 * - `missing`: this form is pending. The server doesn't have it, but it may still arrive.
 * - `unknown`: this form is pending, and may have arrived.
 * - `blocked`: another form is pending.
 * - `arrived`: the server has the pending form, this one or another.
 */
export type PendingForm =
  | { state: 'new'; sent?: undefined }
  | { state: 'missing' | 'unknown' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * Makes sure that only one form at a time is pending: from its first try until a response or `isThere` shows its
 * outcome. `isThere` asks the server whether it has the form, and returns undefined if unknown. Without a `store` the
 * pending form is forgotten when its page closes.
 *
 * Call `look` before each submission. Call `deliver` if the state is `new`, or with the pending form's number if it is
 * `missing` or `unknown`.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let ownForm: SentForm | undefined
  /**
   * Returns this page's form and the stored one, or one of them if they are the same: another window may have removed
   * this page's form from the store and then sent its own.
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
   * Finds out what became of the pending forms, before the form with this text is submitted. Forgets forms that haven't
   * arrived and no longer can.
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
    /** Returns the pending form, this page's own first; undefined if there is none. */
    pending: async (): Promise<SentForm | undefined> => (await allPending())[0],
    forget,
    look,
    /** Returns whether this page was the last to send the form. */
    isOwn: ({ no }: SentForm): boolean => ownForm?.no === no,

    /** Sends a form that is new or pending. If the result is confirmed, the data of its response is the sent form. */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result<SentForm>> {
      const pending = await allPending()
      // After `look`, another window may have sent its own form.
      if (pending.some(({ no }) => no !== form.no)) return { state: 'unknown' }
      const [earlier] = pending
      const sent = { ...form, time: Date.now() }
      // Stored before it is sent: the page may be closed before the response comes.
      await keep(sent)
      const response = await send()
      // A try that was never sent or got a response can't arrive later. Only an earlier one can.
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
