import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm } from '@/between-pages/sending'
import { settle, type Result } from './outcomes'

/** Stores one pending form on the phone, for all pages. See `usePendingStore`. */
export interface PendingStore {
  read(): Promise<SentForm | undefined>
  /** Does nothing if the calling page has been closed. */
  write(sent: SentForm): Promise<unknown>
  /** Does nothing if the calling page has been closed. */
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

/** Stores a pending form until the page closes. */
function createMemoryStore(): PendingStore {
  let stored: SentForm | undefined
  return {
    read: async () => stored,
    write: async (sent) => (stored = sent),
    remove: async () => (stored = undefined),
  }
}

/**
 * Sends forms, and stores each one as pending until its outcome is known. While a form is pending, no other form is
 * sent. Pages use `useNumberedForm` or `useRowForm` instead.
 *
 * `isThere` has to check whether the server has a form, and resolves to undefined if that is unknown. Without `store`,
 * the pending form is forgotten when the page closes.
 */
export function useDelivery(
  isThere: (sent: SentForm) => Promise<boolean | undefined>,
  store = createMemoryStore(),
) {
  /** the number of the form that this page has sent last */
  let ownNo: string | undefined

  async function findPending(text: string): Promise<PendingForm> {
    const sent = await store.read()
    if (!sent) return { state: 'new' }
    const hasArrived = await isThere(sent)
    if (hasArrived) return { state: 'arrived', sent }
    if (hasArrived === undefined || mayArrive(sent))
      return { state: sent.text === text ? 'same' : 'blocked', sent }
    await store.remove(sent)
    return { state: 'new' }
  }

  return {
    /** Returns the pending form, without a request to the server. */
    pending: store.read,
    /** Forgets a pending form, after `arrived`, or if the user wants to send the new form in spite of `blocked`. */
    forget: store.remove,
    /** Looks for a pending form before each submission. `text` is the new form as JSON. */
    findPending,
    /** Returns whether this page has sent the pending form. */
    isOwn: ({ no }: SentForm): boolean => no === ownNo,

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
      const earlier = await store.read()
      // Another page may have sent its own form since the call of `findPending`.
      if (earlier && earlier.no !== form.no) return { state: 'unknown' }
      ownNo = form.no
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await store.write(sent)
      const response = await send()
      // This request can't arrive any more. If there was an earlier one, store that one again: it may still arrive.
      if (response.isUnsent || response.retCode !== RetCode.noResponse)
        await store.write(earlier ?? { ...sent, isAnswered: true })
      const hasArrived = async () => {
        const { state } = await findPending(form.text)
        return state === 'arrived' || (state === 'new' ? false : undefined)
      }
      const result = await settle(response, hasArrived, !!earlier)
      const isOver = result.state === 'refused' || result.state === 'unsent'
      if (result.state === 'confirmed' || (isOver && !earlier)) await store.remove(sent)
      const mayHaveArrived = !!(await store.read())
      if (result.state === 'failed' && mayHaveArrived) return { state: 'unknown' }
      return { ...result, response: result.response && { ...result.response, data: sent }, mayHaveArrived }
    },
  }
}
