import { answered } from '@/shared/codes/answers'
import type { ResponseRecord } from '@/shared/records/response'
import type { SentForm } from '@/shared/records/shared'
import { ended, isRefusal } from './outcomes'

type Sent<Thing> = Thing & Pick<SentForm, 'time' | 'isAnswered'>

/** Where it is noted what is on its way, for all windows. What another one has noted stays as it is. */
export interface Note<Thing> {
  read(): Promise<Sent<Thing> | undefined>
  write(sent: Sent<Thing>): Promise<unknown>
  remove(sent: Sent<Thing>): Promise<unknown>
}

/** For what does no harm when it is forgotten with its page. */
const nowhere = { read: async () => undefined, write: async () => {}, remove: async () => {} }

/** The clock may have been set since. */
const isSince = (time: number, minutes: number) => Math.abs(Date.now() - time) < minutes * 60_000

/** What was sent, and isn't there, may still be on its way. */
export const mayArrive = ({ time, isAnswered }: Sent<object>): boolean => !isAnswered && isSince(time, 1)

/** Whoever can't tell by now what became of it may never be able to: its user decides what comes next. */
export const isLongAgo = ({ time }: Sent<object>): boolean => !isSince(time, 10)

/**
 * Delivers one thing at a time. Its answer can be lost on the way: then `isThere` tells whether the server has it, and
 * nothing when nobody can tell. What is `unheard` may have arrived, or may still arrive, and another one waits for it;
 * whether the same may go out again is for the caller to say.
 */
export function useDelivery<Thing extends { no?: string; text: string }>(
  isThere: (sent: Thing) => Promise<boolean | undefined>,
  note: Note<Thing> = nowhere,
) {
  /**
   * What went out from here comes first: another window may have told its outcome, taken the note away, and sent
   * something else since.
   */
  let own: Sent<Thing> | undefined
  async function unheard(): Promise<Sent<Thing> | undefined> {
    const noted = await note.read()
    return noted && (!own || own.no === noted.no) ? noted : own
  }
  const keep = (sent: Sent<Thing>) => note.write((own = sent))
  async function forget(sent: Sent<Thing>): Promise<void> {
    own = undefined
    await note.remove(sent)
  }

  /** What is unheard, and whether it has arrived. What hasn't, and can't any more, is forgotten. */
  async function look(): Promise<{ sent?: Sent<Thing>; hasArrived?: boolean }> {
    const sent = await unheard()
    const hasArrived = sent && (await isThere(sent))
    if (!sent || hasArrived !== false || mayArrive(sent)) return { sent, hasArrived }
    await forget(sent)
    // Another window's may be left.
    return { sent: await unheard(), hasArrived }
  }

  return {
    unheard,
    forget,
    look,

    /** Answers what the server has now. */
    async deliver(
      thing: Thing,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<ResponseRecord<Sent<Thing>>> {
      const before = await unheard()
      // Another window was faster since the look: that one is waited for.
      if (before && before.no !== thing.no) return { retCode: answered.none }
      const sent: Sent<Thing> = { ...thing, time: Date.now() }
      // Before it goes: its page can be gone before the answer comes.
      await keep(sent)
      const answer = await send()
      const { retCode, isUnsent } = answer
      // A refusal may be for what has arrived before.
      if (isUnsent || retCode === answered.signedOut || (isRefusal(answer) && !before)) {
        await (before ? keep(before) : forget(sent))
        return { ...ended(answer), mayStand: !!before }
      }
      // A server that has answered is done with this try; only an earlier one may still arrive.
      const { time, isAnswered } = before ?? { time: sent.time, isAnswered: true }
      if (retCode !== answered.none) await keep({ ...sent, time, isAnswered })
      if (retCode === answered.yes || (await look()).hasArrived) {
        await forget(sent)
        return { ...(retCode === answered.yes ? answer : { retCode: answered.yes }), data: sent }
      }
      // Why it is refused is told at once, though an earlier try may still arrive.
      return own && !isRefusal(answer) ? { retCode: answered.none } : { ...ended(answer), mayStand: !!own }
    },
  }
}
