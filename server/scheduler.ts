// Simulates what banks, airlines and hotels do after a while, such as paying a loan or issuing a ticket.
import { timestamp } from '#domain/dates'
import type { Clock } from './clock'

export interface Scheduler {
  /**
   * Calls `run` once, at the start of the first API request after the delay in the settings. `run` must first check the
   * state of the order or application, which may have changed. `due` is the time when the delay ended, such as
   * "2024-05-01 09:30:00".
   */
  (run: (due: string) => void): void
  /** Calls the functions passed to `later` whose delay has ended. The server does this before each API request. */
  catchUp(): void
  /** Enables `later`. Until then, `later(run)` ignores `run`, so that the sample data keeps its initial states. */
  begin(): void
}

/** Creates `world.later`, which runs functions after `delay` seconds. */
export function createScheduler(clock: Clock, delay: number): Scheduler {
  let jobs: { due: number; run: (due: string) => void }[] | undefined
  const later = (run: (due: string) => void) =>
    void jobs?.push({ due: clock.now().getTime() + delay * 1000, run })
  later.begin = () => void (jobs = [])
  later.catchUp = () => {
    const now = clock.now().getTime()
    const dueJobs = jobs?.filter(({ due }) => due <= now) ?? []
    jobs = jobs?.filter(({ due }) => due > now)
    for (const { due, run } of dueJobs) run(timestamp(new Date(due)))
  }
  return later
}
