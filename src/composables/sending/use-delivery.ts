import { answered } from '@/shared/codes/answers'
import type { ResponseRecord } from '@/shared/records/response'
import { ended } from './outcomes'

/** What was sent at this time, and isn't there, may still be on its way. */
const mayArrive = (time: number): boolean => Date.now() - time < 60_000

/**
 * Delivers one thing at a time. Its answer can be lost on the way: then `isThere` tells whether the server has it, and
 * nothing when nobody can tell. What is `unheard` may have arrived, or may still arrive, and another one waits for it;
 * whether the same may go out again is for the caller to say.
 */
export function useDelivery<Thing extends object>(isThere: (sent: Thing) => Promise<boolean | undefined>) {
  const delivery = {
    unheard: undefined as (Thing & { time: number }) | undefined,

    /** Whether the one before has arrived. Where it hasn't, `unheard` holds it as long as it still may. */
    async hasArrived(): Promise<boolean> {
      const { unheard } = delivery
      const found = !!unheard && (await isThere(unheard))
      if (found === false && unheard && !mayArrive(unheard.time)) delivery.unheard = undefined
      return !!found
    },

    /** Answers what the server has now. */
    async deliver(
      thing: Thing,
      send: () => Promise<ResponseRecord<unknown>>,
    ): Promise<ResponseRecord<Thing & { time: number }>> {
      const before = delivery.unheard
      const sent = { ...thing, time: Date.now() }
      delivery.unheard = sent
      const answer = await send()
      const { retCode, isUnsent } = answer
      // A refusal may be for what has arrived before.
      if (isUnsent || retCode === answered.signedOut || (retCode === answered.no && !before)) {
        delivery.unheard = before
        return ended(answer)
      }
      // A server that answers is through with this try: only the same from before may still arrive.
      if (retCode !== answered.none) sent.time = before?.time ?? 0
      if (retCode === answered.yes || (await delivery.hasArrived())) {
        delivery.unheard = undefined
        return { ...(retCode === answered.yes ? answer : { retCode: answered.yes }), data: sent }
      }
      return delivery.unheard ? { retCode: answered.none } : ended(answer)
    },
  }
  return delivery
}
