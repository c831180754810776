import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { SentForm } from '@/shared/records/shared'
import { sentKeys, type SentKind } from '@/shared/tables/sending'
import { once } from './once'
import { sentKinds } from './sent-kinds'
import { mayArrive, type Note } from './use-delivery'

/** The phone's own note of what is on its way, for all pages that send this kind. */
export function useSentNote(kind: SentKind): Note<Omit<SentForm, 'time'>> {
  const phone = usePhone()
  const { utils } = useShared()
  const key = sentKeys[kind]
  return {
    read: () => utils.read(key),
    async write(sent) {
      // A page that has gone with its user hears no outcome: the note stays for him, and is cleared for anybody else.
      if (phone.alive()) await (sent ? utils.write(key, sent) : utils.remove(key))
    },
  }
}

/** Sends what has no number: only its user can find out what became of it, and is told so where its page goes. */
export function useNoted(kind: SentKind) {
  const note = useSentNote(kind)
  return async <Answer>(send: () => Promise<Answer>): Promise<Answer> => {
    await note.write({ no: '', text: '', time: Date.now() })
    const answer = await send()
    await note.write(undefined)
    return answer
  }
}

/**
 * Tells what became of what was sent by a page that has gone before its answer came: the phone may have thrown it away.
 * Answers whether there was any.
 */
export function useLeftBehind(kinds = Object.keys(sentKinds) as SentKind[]) {
  const phone = usePhone()
  const { api } = useShared()
  const notes = kinds.map((kind) => ({ ...sentKinds[kind], note: useSentNote(kind) }))
  /** when those went out of which nobody can tell, and whose user knows that */
  const told = new Set<number>()

  async function tell({
    title,
    unsure,
    left = unsure,
    isThere,
    note,
  }: (typeof notes)[number]): Promise<boolean> {
    const sent = await note.read()
    if (!sent) return false
    const found = await isThere?.(api, sent)
    if (found || !told.has(sent.time)) await phone.alert({ message: title + (found ? '提交成功' : left) })
    told.add(sent.time)
    // What may still arrive keeps the next one of its kind waiting, unless only the user can find out.
    const isSettled = found || !isThere || (found === false && !mayArrive(sent.time))
    if (isSettled && (await note.read())?.time === sent.time) await note.write(undefined)
    return true
  }
  return once(async () => (await Promise.all(notes.map(tell))).some(Boolean))
}
