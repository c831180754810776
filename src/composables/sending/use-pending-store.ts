import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { SentForm } from '@/shared/records/shared'
import { sentKeys, type SentKind } from '@/shared/tables/sending'
import { ignoreWhileRunning } from './ignore-while-running'
import { sentKinds } from './sent-kinds'
import { mayArrive, type PendingStore } from './use-delivery'

/**
 * Returns the phone's storage of the pending form of this kind, shared by all pages that send it. `write` and `remove`
 * do nothing if another form is stored, or if the page has been closed.
 */
export function usePendingStore(kind: SentKind): PendingStore {
  const phone = usePhone()
  const { utils } = useShared()
  const key = sentKeys[kind]
  async function mayChange({ no }: SentForm): Promise<boolean> {
    const stored = await utils.read(key)
    // The user of a closed page hasn't seen the outcome, so the form stays stored for `useInterruptedSubmissions`. It
    // is cleared when another user signs in.
    return phone.alive() && (!stored || stored.no === no)
  }
  return {
    read: () => utils.read(key),
    write: async (sent) => (await mayChange(sent)) && utils.write(key, sent),
    remove: async (sent) => (await mayChange(sent)) && utils.remove(key),
  }
}

/**
 * Returns a function that sends something without a serial number, so that only the user can find out whether it has
 * arrived. If the page is closed before the response comes, `useInterruptedSubmissions` tells the user where to look.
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
 * Returns a function that tells the user the outcome of submissions whose page was gone before the response came: the
 * phone may discard pages. It resolves to true if there were any. The home page calls it whenever it appears. Pages
 * with `useTrackedSend` call it before they send, and send nothing if it resolves to true.
 */
export function useInterruptedSubmissions(kinds = Object.keys(sentKinds) as SentKind[]) {
  const phone = usePhone()
  const { api } = useShared()
  const rows = kinds.map((kind) => ({ ...sentKinds[kind], store: usePendingStore(kind) }))

  /** Returns whether a submission was pending. */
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
    // While the alert was open, the form's own page may have sent a newer one.
    if ((await store.read())?.time !== sent.time) return true
    // A form that may still arrive blocks the next one of its kind, unless only the user can find out.
    if (hasArrived || isLost || !isThere) await store.remove(sent)
    else await store.write({ ...sent, isTold: true })
    return true
  }
  return ignoreWhileRunning(async () => (await Promise.all(rows.map(report))).some(Boolean))
}
