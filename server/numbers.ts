// Application numbers, keys for new rows, and protection against repeated requests.
import { createHash } from 'node:crypto'
import type { Clock } from './clock'
import type { Fields } from './fields'
import type { HandlerRequest } from './operations'
import { apiError } from './responses'
import type { Employee } from './tables'

/**
 * Makes a handler idempotent, because the client repeats a request if its response was lost. If a user sends the same
 * request twice in a row, the handler runs only once. The second request gets the response of the first, even if the
 * first is still running.
 *
 * Only the latest request of each user is remembered, so that users can change a value and then change it back. A
 * request that has failed can be repeated at once.
 *
 * `lifetime` is how long a response is remembered, in milliseconds, by default without a limit. Pass `retryWindow` if
 * users may send the same request twice on purpose.
 */
export function idempotent<RequestBody, Result>(
  handle: (request: HandlerRequest<RequestBody>) => Result | Promise<Result>,
  lifetime = Infinity,
): (request: HandlerRequest<RequestBody>) => Promise<Result> {
  const latest = new Map<string, { hash: string; until: number; response: Promise<Result> }>()
  return (request) => {
    // `sessionUserId` identifies the user even if the first request has ended the session, as a change of the password
    // does. Users who haven't signed in, for example to reset their password, are identified by their mobile number.
    const user = request.sessionUserId ?? (request.body as Fields<never>).text('loginNo').trim()
    // Stores only a hash of the request, because its body may contain passwords. The session's token is part of the
    // hash, so that the same request counts as a new one after a new sign-in.
    const hash = createHash('sha256').update(`${request.token} ${request.text}`).digest('hex')
    const previous = latest.get(user)
    if (previous?.hash === hash && request.now() < previous.until) return previous.response
    const current = { hash, until: Infinity, response: (async () => handle(request))() }
    latest.set(user, current)
    void current.response.then(
      () => (current.until = request.now() + lifetime),
      () => {
        // Let the failed request expire, so that it can be repeated at once. Removing `current` from `latest` isn't
        // enough: a newer request that is still running has `current` as its `previous`, and puts it back if it fails
        // too.
        current.until = 0
        if (latest.get(user) !== current) return
        // The failed request has changed nothing, so the previous request counts as the latest one again.
        if (previous) latest.set(user, previous)
        else latest.delete(user)
      },
    )
    return current.response
  }
}

/**
 * The `lifetime` for `idempotent` if users may send the same request twice on purpose, such as two payments of the same
 * amount. In the two seconds after the first response, an equal request counts as a retry, for example by a proxy.
 * Later it counts as a new request. So before a later retry, the client has to check whether the first request has
 * arrived.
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
   * Checks the number as `check` does, and marks it as used. Call it after all other checks: after an error the form is
   * sent again with the same number.
   */
  use(user: Employee, no: string): void
  /** Returns a new key for a row that needs no reserved number: nextId('TS') is "TS900001". */
  nextId(prefix: string): string
}

/**
 * Creates `world.numbers`. It reserves application numbers for users, and checks them when a form is submitted. It also
 * returns keys for all other new rows. `Numbers` describes its functions.
 */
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
