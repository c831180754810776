// Application numbers: drawn before a form is sent, and used up by one application of the person who drew them.
// And how anything that is sent again is known.
import { createHash } from 'node:crypto'
import type { Clock } from './clock'
import type { Fields } from './fields'
import type { HandlerRequest } from './operations'
import { apiError } from './responses'
import type { Employee } from './tables'

/**
 * When an answer is lost on the way the client sends the same again: it is answered as it was the first time, and
 * nothing happens twice. Only the latest request of a person is known again, so that he can change something back and
 * forth. The same request is a new wish `lifetime` milliseconds after the first one has been answered.
 */
export function idempotent<Sent, Answer>(
  act: (call: HandlerRequest<Sent>) => Answer | Promise<Answer>,
  lifetime = Infinity,
): (call: HandlerRequest<Sent>) => Promise<Answer> {
  const latest = new Map<string, { request: string; until: number; answer: Promise<Answer> }>()
  return (call) => {
    // What was done may have ended the session. Who had none is known by his number.
    const person = call.sessionUserId ?? (call.body as Fields<never>).text('loginNo').trim()
    // A hash, since there may be passwords in it. Who has signed in anew since then means it anew.
    const request = createHash('sha256').update(`${call.token} ${call.text}`).digest('hex')
    const last = latest.get(person)
    if (last?.request === request && call.now() < last.until) return last.answer
    const own = { request, until: Infinity, answer: (async () => act(call))() }
    latest.set(person, own)
    void own.answer.then(
      () => (own.until = call.now() + lifetime),
      // A refusal has changed nothing: what was done before is still the latest.
      () => {
        if (latest.get(person) !== own) return
        if (last) latest.set(person, last)
        else latest.delete(person)
      },
    )
    return own.answer
  }
}

/**
 * A lifetime for what somebody may want twice, as the same lunch: a line or a proxy repeats at once, a person takes
 * some seconds. The client itself may send the same up to a minute later, and looks first what has become of it.
 */
export const retryWindow = 2000

/** The same for what only adds a row: whether one with just these values is there already. */
export const hasRow = <Row extends object>(rows: readonly Row[], values: Partial<Row>): boolean =>
  rows.some((row) => Object.entries(values).every(([name, value]) => row[name as keyof Row] === value))

export interface Numbers {
  reserve(user: Employee): string
  /** Refuses a number that this person didn't draw or has used. */
  check(user: Employee, no: string): void
  /** The same, and uses it up. Call it last: a refused form may send it again. */
  use(user: Employee, no: string): void
  /** A new key for a row that nobody draws a number for: next('TS') is "TS900001". */
  nextId(prefix: string): string
}

export function createNumbers(clock: Clock): Numbers {
  const drawn = new Map<string, string>()
  let count = 0
  let keys = 900_000
  const check = (user: Employee, no: string) => {
    if (drawn.get(no) !== user.userId) throw apiError('usedNumber')
  }
  return {
    check,
    reserve(user) {
      const no = `A${clock.today().replaceAll('-', '')}${String(++count).padStart(4, '0')}`
      drawn.set(no, user.userId)
      return no
    },
    use(user, no) {
      check(user, no)
      drawn.delete(no)
    },
    nextId: (prefix) => `${prefix}${++keys}`,
  }
}
