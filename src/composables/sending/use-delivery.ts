import { RetCode } from '@/shared/codes/ret-code'
import type { ResponseRecord } from '@/shared/records/response'
import type { SentForm } from '@/shared/records/shared'
import { settle, type Result } from './outcomes'

/**
 * Storage for one pending form. All windows share it. `write` and `remove` do nothing if another window's form is
 * stored.
 */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  write(sent: SentForm): Promise<unknown>
  remove(sent: SentForm): Promise<unknown>
}

/**
 * Returns whether `time` is less than `minutes` away from now. `time` can be in the future, if the clock has been set
 * back since.
 */
const isWithin = (minutes: number, time: number) => Math.abs(Date.now() - time) < minutes * 60_000

/**
 * Returns whether a form that the server doesn't have may still arrive there. That is possible for a minute after the
 * form was sent, unless the request got a response.
 */
export const mayArrive = ({ time, isAnswered }: SentForm): boolean => !isAnswered && isWithin(1, time)

/**
 * Returns whether a form was sent more than ten minutes ago. If its outcome is still unknown then, the user can decide
 * to submit another form.
 */
export const isLongAgo = ({ time }: SentForm): boolean => !isWithin(10, time)

/**
 * The result of `findPending(text)` of `useDelivery`. It compares the pending form, `sent`, with the text of the form
 * that the user submits now.
 * - `new`: no form is pending.
 * - `missing`: the texts are equal. The server doesn't have the form, but it may still arrive.
 * - `unknown`: the texts are equal, and the form may have arrived.
 * - `blocked`: the texts differ, or two forms are pending.
 * - `arrived`: the server has the pending form, whatever its text.
 */
export type PendingForm =
  | { state: 'new'; sent?: undefined }
  | { state: 'missing' | 'unknown' | 'blocked' | 'arrived'; sent: SentForm }

/**
 * Returns functions that send one form at a time. `useNumberedForm` and `useRowForm` are built on them: use those in
 * pages. A form is pending from its first try until its outcome is known, and no other form is sent in that time.
 * `isThere` resolves to whether the server has a form, undefined if unknown. Without a `store`, the pending form is
 * forgotten when its page closes.
 *
 * Before each submission, call `findPending(text)` with the form as JSON. It resolves to `{ state, sent }`, and `sent`
 * is the pending form:
 * - `new`: no form is pending. Call `deliver({ no, text }, send)`. `no` is the form's serial number, "" if it has none.
 * - `missing`, `unknown`: the same form is pending. Send it again with its old number:
 *   `deliver({ no: sent.no, text }, send)`.
 * - `arrived`: the server has the pending form. Tell the user, call `forget(sent)`, and send nothing.
 * - `blocked`: another form is pending. Tell the user, and send nothing. If the user decides to send this form all the
 *   same, call `forget(sent)` first.
 *
 * `deliver` calls `send` and resolves to a `Result` (see `outcomes.ts` in this folder). If its `state` is `confirmed`,
 * `response.data` is the sent form. If another form is pending, it sends nothing, and the state is `unknown`.
 *
 * `pending()` resolves to the pending form without a request to the server. `isOwn(sent)` returns whether this page has
 * sent it.
 */
export function useDelivery(isThere: (sent: SentForm) => Promise<boolean | undefined>, store?: PendingStore) {
  /** the form that this page has sent last, until its outcome is known */
  let ownForm: SentForm | undefined
  /**
   * Returns the pending forms. There can be two: the one that this page has sent, and one of another window, which has
   * replaced it in the store.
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
   * Compares the pending form with `text`, the form that the user submits now, and returns the result (see
   * `PendingForm`). Before that, forgets a pending form that the server doesn't have and that can't arrive any more.
   */
  async function findPending(text: string): Promise<PendingForm> {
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
    findPending,
    /** Returns whether this page has sent the pending form. */
    isOwn: ({ no }: SentForm): boolean => ownForm?.no === no,

    /**
     * Sends a new form, or the pending one again, and returns the outcome. If its `state` is `confirmed`,
     * `response.data` is the sent form, not the server's data. If another form is pending, sends nothing and returns
     * `{ state: 'unknown' }`.
     */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result<SentForm>> {
      const pending = await allPending()
      // Another window may have sent its own form since the call of `findPending`.
      if (pending.some(({ no }) => no !== form.no)) return { state: 'unknown' }
      const [earlier] = pending
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await keep(sent)
      const response = await send()
      // This try can't arrive later, because it got a response or was never sent: note that as `isAnswered`. But if
      // there was an earlier try, store that one again instead: it may still arrive.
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
