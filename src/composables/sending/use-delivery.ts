import { answered } from '@/shared/codes/answers'
import type { ResponseRecord } from '@/shared/records/response'
import { ended } from './outcomes'

type Sent<Thing> = Thing & { time: number }

/** Where it is noted what is on its way. */
export interface Note<Thing> {
  read(): Promise<Sent<Thing> | undefined>
  write(sent: Sent<Thing> | undefined): Promise<unknown>
}

/** For what does no harm when it is forgotten with its page. */
const nowhere = { read: async () => undefined, write: async () => {} }

/** What was sent at this time, and isn't there, may still be on its way. The clock may have been set since. */
export const mayArrive = (time: number): boolean => Math.abs(Date.now() - time) < 60_000

/**
 * Delivers one thing at a time. Its answer can be lost on the way: then `isThere` tells whether the server has it, and
 * nothing when nobody can tell. What is `unheard` may have arrived, or may still arrive, and another one waits for it;
 * whether the same may go out again is for the caller to say.
 */
export function useDelivery<Thing extends object>(
  isThere: (sent: Thing) => Promise<boolean | undefined>,
  note: Note<Thing> = nowhere,
) {
  /** What went out from here is known here too: another window may have told its outcome, and taken the note away. */
  let own: Sent<Thing> | undefined
  const unheard = async () => (await note.read()) ?? own
  const keep = (sent: Sent<Thing> | undefined) => note.write((own = sent))

  /** Whether the one before has arrived. Where it hasn't, it is `unheard` as long as it still may. */
  async function hasArrived(): Promise<boolean | undefined> {
    const sent = await unheard()
    const found = sent && (await isThere(sent))
    if (sent && found === false && !mayArrive(sent.time)) await keep(undefined)
    return found
  }

  return {
    unheard,
    forget: () => keep(undefined),
    hasArrived,

    /** Answers what the server has now. */
    async deliver(
      thing: Thing,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<ResponseRecord<Sent<Thing>>> {
      const before = await unheard()
      const sent = { ...thing, time: Date.now() }
      // Before it goes: its page can be gone before the answer comes.
      await keep(sent)
      const answer = await send()
      const { retCode, isUnsent } = answer
      // A refusal may be for what has arrived before.
      if (isUnsent || retCode === answered.signedOut || (retCode === answered.no && !before)) {
        await keep(before)
        return ended(answer)
      }
      // A server that has answered is done with this try; only an earlier one may still arrive.
      if (retCode !== answered.none) await keep({ ...sent, time: before?.time ?? 0 })
      if (retCode === answered.yes || (await hasArrived())) {
        await keep(undefined)
        return { ...(retCode === answered.yes ? answer : { retCode: answered.yes }), data: sent }
      }
      return (await unheard()) ? { retCode: answered.none } : ended(answer)
    },
  }
}
