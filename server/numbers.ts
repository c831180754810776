// Application numbers: drawn before a form is sent, and used up by one application of the person who drew them.
import { refuse } from './answers'
import type { Clock } from './clock'
import type { Call } from './operations'
import type { Employee } from './tables'

/**
 * For a form that goes out under a number. When its answer is lost on the way the client sends it again: the same form
 * is answered as it was the first time, and nothing happens twice. Another form under that number is refused.
 */
export function once<Answer>(submit: (call: Call) => Answer): (call: Call) => Answer {
  const answers = new Map<string, Answer>()
  return (call) => {
    const form = `${call.user.userId} ${call.text}`
    const answer = answers.get(form) ?? submit(call)
    answers.set(form, answer)
    return answer
  }
}

/** The same for a form without a number: whether a row with just these values is there already. */
export const isThere = <Row extends object>(rows: readonly Row[], values: Partial<Row>): boolean =>
  rows.some((row) => Object.entries(values).every(([name, value]) => row[name as keyof Row] === value))

export interface Numbers {
  draw(user: Employee): string
  /** Refuses a number that this person didn't draw or has used. */
  check(user: Employee, no: string): void
  /** The same, and uses it up. Call it last: a refused form may send it again. */
  take(user: Employee, no: string): void
  /** A new key for a row that nobody draws a number for: next('TS') is "TS900001". */
  next(prefix: string): string
}

export function createNumbers(clock: Clock): Numbers {
  const drawn = new Map<string, string>()
  let count = 0
  let keys = 900_000
  const check = (user: Employee, no: string) => {
    if (drawn.get(no) !== user.userId) throw refuse('number')
  }
  return {
    check,
    draw(user) {
      const no = `A${clock.today().replaceAll('-', '')}${String(++count).padStart(4, '0')}`
      drawn.set(no, user.userId)
      return no
    },
    take(user, no) {
      check(user, no)
      drawn.delete(no)
    },
    next: (prefix) => `${prefix}${++keys}`,
  }
}
