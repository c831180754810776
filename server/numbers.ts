// Application numbers, keys for new rows, and protection against repeated requests.
import { createHash } from 'node:crypto'
import type { Clock } from './clock'
import type { Fields } from './fields'
import type { HandlerRequest } from './operations'
import { apiError } from './responses'
import type { Employee } from './tables'

/**
 * Makes a handler idempotent, so that the client can safely retry a request. If a user sends the same request twice in
 * a row, the handler runs only once. Both requests get the same response, even if the first is still running.
 *
 * The handler runs again if the first request has failed, if the handler has processed a different request of the user
 * in between, or if the user has started a new session.
 *
 * `lifetime` is how long a response is kept for retries, in milliseconds, by default forever. Pass `retryWindow` if
 * users may send the same request twice on purpose.
 */
export function idempotent<RequestBody, Result>(
  handle: (request: HandlerRequest<RequestBody>) => Result | Promise<Result>,
  lifetime = Infinity,
): (request: HandlerRequest<RequestBody>) => Promise<Result> {
  const latest = new Map<string, { hash: string; until: number; response: Promise<Result> }>()
  return (request) => {
    // Don't read `request.user`: it throws when the client retries a password change, which has ended the session.
    // Users who haven't signed in are identified by their mobile number.
    const user = request.sessionUserId ?? (request.body as Fields<never>).text('loginNo').trim()
    // Store a hash, because the request may contain passwords. The hash includes the session's token: an equal request
    // from another session isn't a retry.
    const hash = createHash('sha256').update(`${request.token} ${request.text}`).digest('hex')
    const previous = latest.get(user)
    if (previous?.hash === hash && request.now() < previous.until) return previous.response
    const current = { hash, until: Infinity, response: (async () => handle(request))() }
    latest.set(user, current)
    void current.response.then(
      () => (current.until = request.now() + lifetime),
      () => {
        // Expire the failed request, so that a retry runs the handler again. Deleting the request from `latest` isn't
        // enough, because a newer request may restore it as `previous`.
        current.until = 0
        if (latest.get(user) !== current) return
        // Restore the previous request, so that its retries still get the stored response.
        if (previous) latest.set(user, previous)
        else latest.delete(user)
      },
    )
    return current.response
  }
}

/**
 * The `lifetime` for `idempotent` if users may send the same request twice on purpose, such as two equal payments. For
 * two seconds after the first response, an equal request counts as a retry. Later the handler runs again: before a late
 * retry, the client must check whether the first request was processed.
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
  /** Throws the `usedNumber` error unless the user has reserved the number and not used it yet. */
  check(user: Employee, no: string): void
  /**
   * Calls `check`, then marks the number as used. Call `use` after all other checks of the form: if one of them fails,
   * the user corrects the form and submits it with the same number.
   */
  use(user: Employee, no: string): void
  /** Returns a new key for a row without a number from `reserve`, such as a journey: `nextId('TS')` is "TS900001". */
  nextId(prefix: string): string
}

/** Creates `world.numbers`. */
export function createNumbers(clock: Clock): Numbers {
  /** the reserved numbers that haven't been used yet, each with the id of its user */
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
