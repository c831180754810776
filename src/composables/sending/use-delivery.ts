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
  remove(): Promise<unknown>
}

// `Math.abs`, because `time` is in the future if the phone's clock was set back.
const isWithin = (minutes: number, time: number) => Math.abs(Date.now() - time) < minutes * 60_000

/**
 * Returns whether a form that the server doesn't have yet may still arrive there: up to a minute after it was sent, if
 * there was no response.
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
  /** the number of this page's last form whose response was lost: the server may have accepted the form since */
  let lostNo: string | undefined

  return {
    /** Looks for a pending form before each submission. `text` is the new form as JSON. */
    async findPending(text: string): Promise<PendingForm> {
      const sent = await store.read()
      if (!sent) return { state: 'new' }
      const hasArrived = await isThere(sent)
      if (!hasArrived && (hasArrived === undefined || mayArrive(sent)))
        return { state: sent.text === text ? 'same' : 'blocked', sent }
      await store.remove()
      return hasArrived ? { state: 'arrived', sent } : { state: 'new' }
    },

    /**
     * Sends the form with `send`. `form.no` is its serial number, "" if it has none. To send a pending form again, pass
     * the number of the pending form. If a different form is pending, `send` doesn't run, and the outcome is `unknown`.
     */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result> {
      const earlier = await store.read()
      // Another page may have sent its own form since the call of `findPending`.
      if (earlier && earlier.no !== form.no) return { state: 'unknown' }
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await store.write(sent)
      const response = await send()
      // After a response, this request can't arrive any more, but an earlier one may.
      // `isTold` is true because this page shows the outcome.
      const mayStillArrive = response.retCode === RetCode.noResponse && !response.isUnsent
      if (mayStillArrive) lostNo = form.no
      const pending = mayStillArrive ? sent : (earlier ?? { ...sent, isAnswered: true })
      await store.write({ ...pending, isTold: true })

      let hasArrived: boolean | undefined
      const check = async () => (hasArrived = await isThere(sent))
      // After a lost response, check even if the server refuses the form: it also refuses a form that it has already.
      const result = await settle(response, check, !!earlier || lostNo === form.no)
      const { state } = result
      if (state === 'failed' && hasArrived === undefined) return { state: 'unknown' }
      if (state === 'confirmed' || (state !== 'unknown' && !earlier)) await store.remove()
      // The earlier request may still arrive, whatever became of this one.
      return earlier && (state === 'refused' || state === 'failed') ? { state: 'unknown' } : result
    },
  }
}
