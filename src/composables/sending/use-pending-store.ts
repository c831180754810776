import { usePhone } from '@/phone'
import { sentKeys, type SentKind } from '@/between-pages/sending'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useShared } from '@/shared'
import { sentKinds } from './sent-kinds'
import { mayArrive, type PendingStore } from './use-delivery'

/** Returns the storage for the pending form of this kind: pass it to `useDelivery`. */
export function usePendingStore(kind: SentKind): PendingStore {
  const phone = usePhone()
  const { utils } = useShared()
  const key = sentKeys[kind]
  // A closed page can't tell the user the outcome. So it keeps the stored form: `useInterruptedSubmissions` finds it and
  // tells the user.
  return {
    read: () => utils.read(key),
    write: async (sent) => phone.alive() && utils.write(key, sent),
    remove: async () => phone.alive() && utils.remove(key),
  }
}

/**
 * Returns a function that calls `send`, and meanwhile stores on the phone that a submission is pending:
 * `trackedSend(send)`. Use it for consumption records and payments: they have no serial number, so if the page is closed
 * before the response comes, the client can't check whether the server has them. Before each submission, call the
 * function that `useInterruptedSubmissions` returns.
 */
export function useTrackedSend(kind: SentKind) {
  const store = usePendingStore(kind)
  return async <Result>(send: () => Promise<Result>): Promise<Result> => {
    const time = Date.now()
    await store.write({ no: String(time), text: '', time })
    const response = await send()
    await store.remove()
    return response
  }
}

/**
 * Returns a function that looks for pending submissions of these `kinds`, by default of all kinds. Usually, these are
 * forms whose page was closed before the response came. An alert tells the user whether the submission has arrived, or
 * where to look if that is unknown. The function resolves to true if it has found a pending submission, and to
 * undefined if an earlier call is still running.
 *
 * - Submissions of `useTrackedSend` are forgotten after the alert. Call the function before you send one. If it
 *   resolves to true, send nothing, so that the user can look first.
 * - Other forms are forgotten once their outcome is known. Until then each call checks them again and resolves to true,
 *   but the alert about the unknown outcome appears only once.
 */
export function useInterruptedSubmissions(kinds = Object.keys(sentKinds) as SentKind[]) {
  const phone = usePhone()
  const { api } = useShared()
  const rows = kinds.map((kind) => ({ ...sentKinds[kind], store: usePendingStore(kind) }))

  /** Tells the user about the pending submission of one kind. Returns false if there is none. */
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
    // 借款申请结果未知 would mean that the approvers' decision is unknown, so say 提交结果未知.
    const unknown = (isThere ? '提交' : '') + unknownAfterClose
    const outcome = hasArrived ? '提交成功' : isLost ? '未提交成功，请重新提交' : !sent.isTold && unknown
    if (outcome) await phone.alert({ message: title + outcome })
    // While the alert was open, a page may have sent a newer form. Keep the newer form in the storage.
    if ((await store.read())?.time !== sent.time) return true
    // While a form is stored, the user can't submit another one of its kind. So keep the form only if `isThere` may
    // still find out the outcome.
    if (hasArrived || isLost || !isThere) await store.remove()
    else await store.write({ ...sent, isTold: true })
    return true
  }
  return ignoreWhileRunning(async () => (await Promise.all(rows.map(report))).some(Boolean))
}
