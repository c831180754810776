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
 * The state of an earlier form (`sent`), and what to do with the form that the user submits now:
 * - `new`: no form is pending. Validate the new form, and send it.
 * - `same`: the same form is pending. The server may have it already, or may still receive it. Send the form again, but
 *   don't ask the user the same questions again.
 * - `blocked`: a different form is pending. Tell the user, and send nothing.
 * - `arrived`: the server already has the form that the user submits now. Tell the user about the success, and send
 *   nothing.
 * - `otherArrived`: the server has an earlier version of this form, or another form. Tell the user, and send nothing.
 */
export type PendingForm =
  | { state: 'new'; sent?: undefined }
  | { state: 'same' | 'blocked' | 'arrived' | 'otherArrived'; sent: SentForm }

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
  /**
   * this page's last form with an unknown outcome. `findPending` keeps it even if it can no longer arrive: if the server
   * then refuses the form, `deliver` checks once more.
   */
  let ownForm: SentForm | undefined

  /** Returns whether the outcome of a form is still unknown, after `isThere` has resolved to `hasArrived`. */
  const isPending = (sent: SentForm, hasArrived: boolean | undefined) =>
    hasArrived === undefined || (!hasArrived && mayArrive(sent))

  return {
    /** Returns whether `findPending` has to check an earlier form with the server. */
    hasPending: async (): Promise<boolean> => !!(ownForm ?? (await store.read())),

    /** Finds out the state of an earlier form before each submission. `text` is the new form as JSON. */
    async findPending(text: string): Promise<PendingForm> {
      const stored = await store.read()
      // Another window may have removed this page's form from `store`, or stored its own form instead.
      for (const sent of stored?.no === ownForm?.no ? [stored] : [stored, ownForm]) {
        if (!sent) continue
        const isSame = sent.text === text
        const hasArrived = await isThere(sent)
        if (isPending(sent, hasArrived)) return { state: isSame ? 'same' : 'blocked', sent }
        if (sent === stored) await store.remove()
        if (!hasArrived) continue
        if (sent.no === ownForm?.no) ownForm = undefined
        return { state: isSame ? 'arrived' : 'otherArrived', sent }
      }
      return { state: 'new' }
    },

    /** Forgets the pending form with this number, because the user has decided to submit another one. */
    async forgetPending(no: string): Promise<void> {
      if (ownForm?.no === no) ownForm = undefined
      // Another window may have stored its own form while the user was deciding.
      if ((await store.read())?.no === no) await store.remove()
    },

    /**
     * Sends the form with `send`. `form.no` is its serial number, "" if it has none. To send a pending form again, pass
     * the number of the pending form. If a different form is pending, `send` doesn't run, and the outcome is `unknown`.
     */
    async deliver(
      form: Omit<SentForm, 'time'>,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<Result> {
      const stored = await store.read()
      // Another page may have sent its own form since the call of `findPending`.
      if (stored && stored.no !== form.no) return { state: 'unknown' }
      const earlier = stored ?? (ownForm?.no === form.no ? ownForm : undefined)
      const sent = { ...form, time: Date.now() }
      // The form is stored before it is sent, because the page may be closed before the response comes.
      await store.write(sent)
      const response = await send()
      // After a response, this request can't arrive any more, but an earlier one may.
      // `isTold` is true because this page shows the outcome.
      const mayStillArrive = response.retCode === RetCode.noResponse && !response.isUnsent
      const pending = mayStillArrive ? sent : (earlier ?? { ...sent, isAnswered: true })
      await store.write({ ...pending, isTold: true })

      // `check` doesn't run if nothing was sent, or if the server refuses a first try: only an earlier try can have arrived.
      let hasArrived: boolean | undefined = earlier ? undefined : false
      const check = async () => (hasArrived = await isThere(sent))
      // After an earlier try, check even if the server refuses the form: it refuses a form that it already has.
      const result = await settle(response, check, !!earlier)
      const { state, reason } = result
      const isUnknown = state === 'unknown' || (state !== 'confirmed' && isPending(pending, hasArrived))
      ownForm = isUnknown ? pending : undefined
      if (!isUnknown) await store.remove()
      if (!isUnknown || state === 'unsent') return result
      return { state: 'unknown', refusal: state === 'refused' ? reason : undefined }
    },
  }
}
