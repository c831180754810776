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

/** The clock may have been set since. */
const isSince = (time: number, minutes: number) => Math.abs(Date.now() - time) < minutes * 60_000

/** A form that the server doesn't have may still arrive. */
export const mayArrive = ({ time, isAnswered }: SentForm): boolean => !isAnswered && isSince(time, 1)

/** After this time the outcome may stay unknown for ever: the user decides whether another form is sent. */
export const isLongAgo = ({ time }: SentForm): boolean => !isSince(time, 10)

/**
 * What is known before a form is submitted:
 * - `new`: nothing is pending.
 * - `missing`: this form is pending. The server doesn't have it, but it may still arrive.
 * - `unknown`: this form is pending, and may have arrived.
 * - `blocked`: another form is pending.
 * - `arrived`: the server has the pending form, this one or another.
 */
export type Pending =
  | { state: 'new'; sent?: undefined }
  | { state: 'missing' | 'unknown' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * Submits one form at a time. A form is pending from its first try until `isThere` or a response tells its outcome.
 * `isThere` returns undefined if that can't be found out. Without a store the form is forgotten with its page.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let own: SentForm | undefined
  /**
   * Returns this page's form and the stored one, if they differ: another window may have removed this page's form from the
   * store and sent its own since.
   */
  async function allPending(): Promise<SentForm[]> {
    const stored = await store?.read()
    return [own?.no === stored?.no ? undefined : own, stored].filter((sent) => sent !== undefined)
  }
  const keep = async (sent: SentForm) => {
    own = sent
    await store?.write(sent)
  }
  async function forget(sent: SentForm): Promise<void> {
    if (own?.no === sent.no) own = undefined
    await store?.remove(sent)
  }

  /** Finds out what became of the pending forms, before the form with this text is submitted. */
  async function look(text: string): Promise<Pending> {
    let pending: Pending = { state: 'new' }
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
    /** Returns the pending form, this page's own first. */
    pending: async (): Promise<SentForm | undefined> => (await allPending())[0],
    forget,
    look,
    /** Returns whether this page was the last to send the form. */
    isOwn: ({ no }: SentForm): boolean => own?.no === no,

    /** Sends a form that is new or pending. The response's data is the form that the server has now. */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result<SentForm>> {
      const pending = await allPending()
      // Another window has sent its form since the look.
      if (pending.some(({ no }) => no !== form.no)) return { state: 'unknown' }
      const [earlier] = pending
      const sent = { ...form, time: Date.now() }
      // The page can be gone before the response comes.
      await keep(sent)
      const response = await send()
      // A try that has ended can't arrive later. Only an earlier one can.
      if (response.isUnsent || response.retCode !== RetCode.noResponse)
        await keep(earlier ?? { ...sent, isAnswered: true })
      const hasArrived = async () => {
        const { state, sent } = await look(form.text)
        return (state === 'arrived' && sent.no === form.no) || (own ? undefined : false)
      }
      const result = await settle(response, hasArrived, !!earlier)
      const isOver = result.state === 'refused' || result.state === 'unsent'
      if (result.state === 'confirmed' || (isOver && !earlier)) await forget(sent)
      if (result.state === 'failed' && own) return { state: 'unknown' }
      return {
        ...result,
        response: result.response && { ...result.response, data: sent },
        mayHaveArrived: !!own,
      }
    },
  }
}
