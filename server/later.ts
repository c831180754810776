// The world outside, which acts by itself after a while: pays a loan, issues a ticket.
import { formatMoment, type Clock } from './clock'

export interface Scheduler {
  /**
   * Runs after the set delay, at the first request that follows, which may be much later: it is told when it was due.
   * `run` must look at the state again.
   */
  (run: (due: string) => void): void
  /** what is due now; called at the start of each request */
  catchUp(): void
  /** nothing is remembered before this: the seed sets its states itself */
  begin(): void
}

export function createLater(clock: Clock, delay: number): Scheduler {
  let waiting: { due: number; run: (due: string) => void }[] | undefined
  const later = (run: (due: string) => void) =>
    void waiting?.push({ due: clock.now().getTime() + delay * 1000, run })
  later.begin = () => void (waiting = [])
  later.catchUp = () => {
    const now = clock.now().getTime()
    const due = waiting?.filter((entry) => entry.due <= now) ?? []
    waiting = waiting?.filter((entry) => entry.due > now)
    for (const { due: time, run } of due) run(formatMoment(new Date(time)))
  }
  return later
}
