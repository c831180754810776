import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { SentForm } from '@/shared/records/shared'
import { sentKeys, type SentKind } from '@/shared/tables/sending'
import { ignoreWhileRunning } from './ignore-while-running'
import { sentKinds } from './sent-kinds'
import { mayArrive, type PendingStore } from './use-delivery'

/**
 * Returns the storage for the pending form of this kind, as `useDelivery` needs it. The form is stored on the phone,
 * and all pages share it. `read()` resolves to the form, or to undefined if none is pending. `write(form)` and
 * `remove(form)` do nothing if a form with another number is stored, or if the calling page has been closed.
 */
export function usePendingStore(kind: SentKind): PendingStore {
  const phone = usePhone()
  const { utils } = useShared()
  const key = sentKeys[kind]
  async function mayChange({ no }: SentForm): Promise<boolean> {
    const stored = await utils.read(key)
    // If the page has been closed, the user hasn't seen the outcome. So keep the form: `useInterruptedSubmissions` will
    // report it, unless another user signs in before that, which clears the storage.
    return phone.alive() && (!stored || stored.no === no)
  }
  return {
    read: () => utils.read(key),
    write: async (sent) => (await mayChange(sent)) && utils.write(key, sent),
    remove: async (sent) => (await mayChange(sent)) && utils.remove(key),
  }
}

/**
 * Returns a function that calls `send` and resolves to its result. While `send` runs, a note in the phone's storage
 * says that the form is pending. The note is removed when `send` has ended, whatever the outcome. If the page is closed
 * before that, the note stays, and `useInterruptedSubmissions` tells the user where to look. Before each submission,
 * call the function that `useInterruptedSubmissions` returns: if it resolves to true, send nothing.
 *
 * Use `useTrackedSend` for consumption records and payments. They have no serial number by which the client could look
 * them up, so only the user can find out whether they have arrived.
 */
export function useTrackedSend(kind: SentKind) {
  const store = usePendingStore(kind)
  return async <Result>(send: () => Promise<Result>): Promise<Result> => {
    const time = Date.now()
    const sent = { no: String(time), text: '', time }
    await store.write(sent)
    const response = await send()
    await store.remove(sent)
    return response
  }
}

/**
 * Returns a function that looks for pending submissions, and tells the user in an alert whether they have arrived. In
 * most cases their page was closed before the response came: phones may close pages by themselves. The function
 * resolves to true if it has found any. `kinds` are the kinds of submission to look for, by default all.
 *
 * The home page calls the function whenever it appears. If an outcome is unknown, the user reads that only once, even
 * if the submission is still pending the next time.
 *
 * Pages with `useTrackedSend` call the function before they send. If it resolves to true, they send nothing, so that
 * the user can first check whether the earlier submission has arrived. When they submit again, it resolves to false:
 * the client can't find out the outcome, so it has forgotten the earlier submission.
 */
export function useInterruptedSubmissions(kinds = Object.keys(sentKinds) as SentKind[]) {
  const phone = usePhone()
  const { api } = useShared()
  const rows = kinds.map((kind) => ({ ...sentKinds[kind], store: usePendingStore(kind) }))

  /**
   * Returns whether a submission of this kind is pending. If so, tells the user whether it has arrived. If that is
   * unknown, the user is told only once.
   */
  async function report({
    title,
    unknownOutcome,
    unknownAfterClose = unknownOutcome,
    isThere,
    store,
  }: (typeof rows)[number]): Promise<boolean> {
    const sent = await store.read()
    if (!sent) return false
    const hasArrived = await isThere?.(api, sent)
    const isLost = hasArrived === false && !mayArrive(sent)
    const outcome = hasArrived ? '提交成功' : isLost ? '未提交成功' : !sent.isTold && unknownAfterClose
    if (outcome) await phone.alert({ message: title + outcome })
    // While the alert was open, a page may have sent and stored this form again, or another one: leave that one stored.
    if ((await store.read())?.time !== sent.time) return true
    // While a form is stored, the user can't submit another one of its kind. So remove it once its outcome is known.
    // Without `isThere` the client can never find out the outcome: remove the form in that case too.
    if (hasArrived || isLost || !isThere) await store.remove(sent)
    else await store.write({ ...sent, isTold: true })
    return true
  }
  return ignoreWhileRunning(async () => (await Promise.all(rows.map(report))).some(Boolean))
}
