// Application numbers, keys for new rows, and protection against repeated requests.
import { createHash } from 'node:crypto'
import type { Clock } from './clock'
import type { Fields } from './fields'
import type { HandlerRequest } from './operations'
import { apiError } from './responses'
import type { Employee } from './tables'

/**
 * Makes a handler idempotent: if a user sends the same request twice in a row, the second one gets the response of the
 * first and changes nothing. The client repeats a request when the response was lost.
 *
 * The handler remembers only the latest request of each user, so that users can change a value and then change it back.
 * `lifetime` milliseconds after the response, the same request counts as a new one; by default it never does. A request
 * that has failed can be repeated at once.
 */
export function idempotent<RequestBody, Result>(
  handle: (request: HandlerRequest<RequestBody>) => Result | Promise<Result>,
  lifetime = Infinity,
): (request: HandlerRequest<RequestBody>) => Promise<Result> {
  const latest = new Map<string, { hash: string; until: number; response: Promise<Result> }>()
  return (request) => {
    // `sessionUserId` is known even if the first request has ended the session. Without a session, the mobile number
    // identifies the user.
    const user = request.sessionUserId ?? (request.body as Fields<never>).text('loginNo').trim()
    // Stores a hash, because the body may contain passwords. The hash includes the session's token, so that an equal
    // request after a new sign-in counts as a new one.
    const hash = createHash('sha256').update(`${request.token} ${request.text}`).digest('hex')
    const previous = latest.get(user)
    if (previous?.hash === hash && request.now() < previous.until) return previous.response
    const current = { hash, until: Infinity, response: (async () => handle(request))() }
    latest.set(user, current)
    void current.response.then(
      () => (current.until = request.now() + lifetime),
      () => {
        // The failed request can be repeated at once, even if a newer request fails too and puts this one back into
        // `latest`.
        current.until = 0
        if (latest.get(user) !== current) return
        // A failed request has changed nothing, so the one before it is the latest again.
        if (previous) latest.set(user, previous)
        else latest.delete(user)
      },
    )
    return current.response
  }
}

/**
 * The `lifetime` for `idempotent`, in milliseconds, if a user may repeat a request on purpose, such as a second payment
 * of the same amount. A proxy retries within this time, so its retry is recognised. A person takes longer, so their
 * second request counts as a new one. The client may retry up to a minute later, but first checks whether its request
 * has arrived.
 */
export const retryWindow = 2000

/** Returns whether a row with these values exists. Handlers that only add a row use it to ignore a repeated request. */
export const hasRow = <Row extends object>(rows: readonly Row[], values: Partial<Row>): boolean =>
  rows.some((row) => Object.entries(values).every(([name, value]) => row[name as keyof Row] === value))

export interface Numbers {
  /**
   * Returns a new application number, such as "A202405010001". Only this user can submit an application with it, and
   * only once.
   */
  reserve(user: Employee): string
  /** Throws unless the user has reserved the number and not used it yet. */
  check(user: Employee, no: string): void
  /**
   * Checks the number as `check` does, and marks it as used. Call it after all other checks: after an error the form is
   * sent again with the same number.
   */
  use(user: Employee, no: string): void
  /** Returns a new key for a row that needs no reserved number: nextId('TS') is "TS900001". */
  nextId(prefix: string): string
}

/**
 * Creates `world.numbers`:
 * - `reserve(user)` returns a new application number, with which only this user can submit an application.
 * - `check(user, no)` throws unless the user has reserved the number and not used it yet.
 * - `use(user, no)` does the same, and marks the number as used. Call it after all other checks of a form.
 * - `nextId(prefix)` returns a key for any other new row.
 */
export function createNumbers(clock: Clock): Numbers {
  /** the id of the user who has reserved a number, by number; used numbers are removed */
  const reserved = new Map<string, string>()
  let count = 0
  let lastId = 900_000
  const check = (user: Employee, no: string) => {
    if (reserved.get(no) !== user.userId) throw apiError('usedNumber')
  }
  return {
    check,
    reserve(user) {
      const no = `A${clock.today().replaceAll('-', '')}${String(++count).padStart(4, '0')}`
      reserved.set(no, user.userId)
      return no
    },
    use(user, no) {
      check(user, no)
      reserved.delete(no)
    },
    nextId: (prefix) => `${prefix}${++lastId}`,
  }
}
