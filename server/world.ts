// The sample's whole world, in memory and made anew at each start.
//
// To add a family of operations:
// - Its rows: a line in tables.ts, and one in look-ups.ts that finds them by their number.
// - What it starts with: a function `(world) => void` in seed/, listed under `seeds` in handlers.ts. Seeds run after all
//   families are there, in that order, with times from `world.clock` (`clock.at(-3)`, `clock.minutes(-20)`), and go the
//   same road as requests: `flow.start(no, { at })`, `flow.settle(no, { at })`.
// - Its operations: `export const flights = family((world) => ({ flightsInfoQuery: ({ user, body }) => ok(…) }))`,
//   listed under `handlers` in handlers.ts. A refusal is thrown: `throw apiError('notFound')`. The types of what is sent and
//   answered come from the client's table of operations.
// - Its applications: a `Kind` (approvals/workflow.ts), registered by the family with `world.flow.register({ … })`. From then on the
//   workflow finds the kind by the application's number.
//   What submits one is wrapped in `doneOnce` (numbers.ts) and takes its number last: `numbers.take(user, no)`.
import { createAccounting, type Accounting } from './accounting'
import { createFlow, type Flow } from './approvals/workflow'
import { createClock, type Clock } from './clock'
import { createFiles, type Files } from './files/files'
import { handlers, seeds } from './handlers'
import { createLater, type Scheduler } from './later'
import { createMessages, type Messages } from './messages'
import { createNumbers, type Numbers } from './numbers'
import type { Handlers } from './operations'
import { createOrg, type Org } from './org'
import { sender, type OutgoingMessage, type Send } from './outbox'
import { readSettings, type ServerSettings } from './settings'
import { createCaptcha, createSms, type Captcha, type Sms } from './sign-in/codes'
import { createPasswords, type Passwords } from './sign-in/passwords'
import { createSessions, type Sessions } from './sign-in/sessions'
import { createTables, type Tables } from './tables'

export interface World {
  settings: ServerSettings
  clock: Clock
  tables: Tables
  org: Org
  accounting: Accounting
  flow: Flow
  numbers: Numbers
  messages: Messages
  later: Scheduler
  files: Files
  sessions: Sessions
  /** sign-in passwords, and those for payments */
  passwords: Passwords
  payPasswords: Passwords
  sms: Sms
  captcha: Captcha
  /** texts and mails that would have been sent */
  outbox: OutgoingMessage[]
  send: Send
}

export interface WorldOptions {
  now?: () => Date
  settings?: Partial<ServerSettings>
  /** where sent texts, faults and, if they are wanted, requests are told; silent without it */
  print?: (line: string) => void
}

export function createWorld({ now, settings: given, print = () => {} }: WorldOptions = {}): {
  world: World
  operations: Handlers
} {
  const settings = { ...readSettings(), ...given }
  const clock = createClock(now)
  const tables = createTables()
  const org = createOrg(tables)
  const messages = createMessages(clock, tables)
  const outbox: OutgoingMessage[] = []
  const send = sender(outbox, print)
  const world: World = {
    settings,
    clock,
    tables,
    org,
    accounting: createAccounting(org),
    flow: createFlow(clock, tables, org, messages),
    numbers: createNumbers(clock),
    messages,
    later: createLater(clock, settings.delay),
    files: createFiles(),
    sessions: createSessions(),
    passwords: createPasswords(settings.password),
    payPasswords: createPasswords(settings.payPassword),
    sms: createSms(clock, send),
    captcha: createCaptcha(clock),
    outbox,
    send,
  }
  const operations = handlers(world)
  for (const seed of seeds) seed(world)
  world.later.begin()
  return { world, operations }
}
