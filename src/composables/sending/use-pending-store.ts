import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { SentForm } from '@/shared/records/shared'
import { sentKeys, type SentKind } from '@/shared/tables/sending'
import { ignoreWhileRunning } from './ignore-while-running'
import { sentKinds } from './sent-kinds'
import { mayArrive, type PendingStore } from './use-delivery'

/** The phone's own note of what is on its way, for all pages that send this kind. */
export function usePendingStore(kind: SentKind): PendingStore {
  const phone = usePhone()
  const { utils } = useShared()
  const key = sentKeys[kind]
  async function isOwn({ no }: SentForm): Promise<boolean> {
    const noted = await utils.read(key)
    // A page that has gone with its user hears no outcome: the note stays for him, and is cleared for anybody else.
    return phone.alive() && (!noted || noted.no === no)
  }
  return {
    read: () => utils.read(key),
    write: async (sent) => (await isOwn(sent)) && utils.write(key, sent),
    remove: async (sent) => (await isOwn(sent)) && utils.remove(key),
  }
}

/** Sends what has no number: only its user can find out what became of it, and is told so where its page goes. */
export function useTrackedSend(kind: SentKind) {
  const note = usePendingStore(kind)
  return async <Answer>(send: () => Promise<Answer>): Promise<Answer> => {
    const time = Date.now()
    const sent = { no: String(time), text: '', time }
    await note.write(sent)
    const answer = await send()
    await note.remove(sent)
    return answer
  }
}

/**
 * Tells what became of what was sent by a page that has gone before its answer came: the phone may have thrown it away.
 * Answers whether there was any.
 */
export function useInterruptedSubmissions(kinds = Object.keys(sentKinds) as SentKind[]) {
  const phone = usePhone()
  const { api } = useShared()
  const notes = kinds.map((kind) => ({ ...sentKinds[kind], note: usePendingStore(kind) }))

  async function tell({
    title,
    unknownOutcome,
    left = unknownOutcome,
    isThere,
    note,
  }: (typeof notes)[number]): Promise<boolean> {
    const sent = await note.read()
    if (!sent) return false
    const found = await isThere?.(api, sent)
    const isLost = found === false && !mayArrive(sent)
    const outcome = found ? '提交成功' : isLost ? '未提交成功' : !sent.isTold && left
    if (outcome) await phone.alert({ message: title + outcome })
    // Its own page may have sent it again meanwhile.
    if ((await note.read())?.time !== sent.time) return true
    // What may still arrive keeps the next one of its kind waiting, unless only the user can find out.
    if (found || isLost || !isThere) await note.remove(sent)
    else await note.write({ ...sent, isTold: true })
    return true
  }
  return ignoreWhileRunning(async () => (await Promise.all(notes.map(tell))).some(Boolean))
}
