// Simulates what banks, airlines and hotels do after a while, such as paying a loan or issuing a ticket.
import { formatMoment, type Clock } from './clock'

export interface Scheduler {
  /**
   * Runs a job at the start of the first request after the delay in the settings. This may be much later than the job
   * was due, so `run` gets the time at which it was due: "2024-05-01 09:30:00". The record may have changed in the
   * meantime, so `run` must check its state again.
   */
  (run: (due: string) => void): void
  /** Runs all jobs that are due. The server calls this at the start of each request. */
  catchUp(): void
  /**
   * Starts accepting jobs. Earlier calls of `later` are ignored: they come from the functions that add the sample data,
   * which set the final states themselves.
   */
  begin(): void
}

/**
 * Creates `world.later`, which simulates what banks, airlines and hotels do after a while:
 * - `later(run)` calls `run(due)` once, at the start of the first request after `delay` seconds. `due` is the time at
 *   which these seconds were over, such as "2024-05-01 09:30:00".
 * - `later.begin()` starts accepting such calls. Earlier ones are ignored, because the sample data has its final state.
 * - `later.catchUp()` runs what is due. The server calls it at the start of each request.
 */
export function createScheduler(clock: Clock, delay: number): Scheduler {
  let jobs: { due: number; run: (due: string) => void }[] | undefined
  const later = (run: (due: string) => void) =>
    void jobs?.push({ due: clock.now().getTime() + delay * 1000, run })
  later.begin = () => void (jobs = [])
  later.catchUp = () => {
    const now = clock.now().getTime()
    const dueJobs = jobs?.filter(({ due }) => due <= now) ?? []
    jobs = jobs?.filter(({ due }) => due > now)
    for (const { due, run } of dueJobs) run(formatMoment(new Date(due)))
  }
  return later
}
