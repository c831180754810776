// The state and services of the sample server, all in memory: each start begins with the same sample data.
//
// How to add an operation:
// 1. Declare it in domain/operations, with its path and the types of its request and response. The client's
//    function and the handler get their types from there.
// 2. Write its handler. Each topic has a file with `defineHandlers`, listed under `handlers` in handlers.ts:
//      export const flights = defineHandlers((world) => ({ flightsInfoQuery: ({ user, body }) => ok(…) }))
//    A handler returns `ok(…)` or `done()`, or throws an error that the user reads: `throw apiError('notFound')`.
//    All of these are in responses.ts.
// 3. If it stores rows of a new kind, add a table to tables.ts.
// 4. If it needs sample data, write a function `(world) => void` in seed/ and list it under `seeds` in handlers.ts.
//    The seeds run in the order of this list, after all handlers have been created. They take their times from
//    `world.clock` (`clock.at(-3)`, `clock.minutes(-20)`), and submit and decide applications as requests do:
//    `flow.start(no, { at })`, `flow.decideOpenTask(no, { at })`.
// 5. If it submits applications that need an approval, call `world.flow.register({ … })` beside the handlers, with a
//    `WorkflowAdapter` (approvals/workflow.ts). The workflow finds the adapter by the application's number.
//    Wrap the handler in `idempotent` (numbers.ts), so that a retry doesn't submit twice. Call `numbers.use(user, no)`
//    after all other checks: if one of them fails, the user submits the corrected form with the same number.
import { createAccounting, type Accounting } from './accounting'
import { createFlow, type Flow } from './approvals/workflow'
import { createClock, type Clock } from './clock'
import { createFiles, type Files } from './files/files'
import { handlers, seeds } from './handlers'
import { createMessages, type Messages } from './messages'
import { createNumbers, type Numbers } from './numbers'
import type { Handlers } from './operations'
import { createOrg, type Org } from './org'
import { createSender, type OutgoingMessage, type Send } from './outbox'
import { createScheduler, type Scheduler } from './scheduler'
import { readSettings, type ServerSettings } from './settings'
import { createCaptcha, createSms, type Captcha, type Sms } from './sign-in/codes'
import { createPasswords, type Passwords } from './sign-in/passwords'
import { createSessions, type Sessions } from './sign-in/sessions'
import { createTables, type Tables } from './tables'

export interface World {
  settings: ServerSettings
  clock: Clock
  tables: Tables
  /** look-ups of companies, departments and people */
  org: Org
  /** the accounting values that users choose in forms, such as projects */
  accounting: Accounting
  /** the approval workflow of all applications */
  flow: Flow
  /** the numbers of applications, and the keys of other new rows */
  numbers: Numbers
  /** the users' message centres */
  messages: Messages
  /** schedules what the simulated banks, airlines and hotels do later, such as issuing a ticket */
  later: Scheduler
  /** the pictures that users have uploaded, and the drawings in the sample data */
  files: Files
  sessions: Sessions
  /** the passwords with which users sign in */
  passwords: Passwords
  payPasswords: Passwords
  sms: Sms
  captcha: Captcha
  /** all text messages and mails since the server's start; none is really sent */
  outbox: OutgoingMessage[]
  send: Send
}

export interface WorldOptions {
  /** Returns the time for the server's clock, by default the real time. */
  now?: () => Date
  /** settings that replace those from the environment variables */
  settings?: Partial<ServerSettings>
  /**
   * Receives each line for the console: text messages and mails, server errors and, with `settings.requests`, the
   * requests to the API. By default nothing is printed.
   */
  print?: (line: string) => void
}

/**
 * Creates the state of the sample server with new sample data, and the handlers of all operations. Throws if an
 * environment variable is invalid, even if the option `settings` replaces it.
 */
export function createWorld({ now, settings: overrides, print = () => {} }: WorldOptions = {}): {
  world: World
  operations: Handlers
} {
  const settings = { ...readSettings(), ...overrides }
  const clock = createClock(now)
  const tables = createTables()
  const org = createOrg(tables)
  const messages = createMessages(clock, tables)
  const outbox: OutgoingMessage[] = []
  const send = createSender(outbox, print)
  const world: World = {
    settings,
    clock,
    tables,
    org,
    accounting: createAccounting(org),
    flow: createFlow(clock, tables, org, messages),
    numbers: createNumbers(clock),
    messages,
    later: createScheduler(clock, settings.delay),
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
