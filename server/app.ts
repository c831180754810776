// The sample server as a web app: the operations of domain/operations, a few pages and files, and the built client.
import { Hono } from 'hono'
import type { Context } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { RetCode } from '#domain/codes/ret-code'
import { operations as table, type Operation, type OperationName } from '#domain/operations'
import type { ResponseRecord } from '#domain/records/response'
import { serveClient } from './client'
import { Fields } from './fields'
import type { UntypedRequest } from './operations'
import { servePages } from './pages'
import { ApiError, apiError, SignedOut } from './responses'
import { createWorld, type World, type WorldOptions } from './world'

export interface ServerOptions extends WorldOptions {
  /** the folder of the built client; by default the server doesn't serve the client */
  static?: string
  /**
   * Changes the response of each successful operation before it is sent. Tests use this to imitate other servers, such
   * as one that sends amounts as texts.
   */
  convertResponse?: (response: ResponseRecord) => unknown
}

/** How an operation fails, for tests of the client. */
export interface Fault {
  /** how long the response is delayed, in milliseconds */
  delay?: number
  /** the HTTP status to send instead of the operation's response; 200 if only `body` is set */
  status?: number
  /** the text to send instead of the operation's response; "" if only `status` is set */
  body?: string
  noResponse?: boolean
  /** whether the server processes the request before the fault occurs, by default false */
  runFirst?: boolean
  /** how many requests fail, all by default */
  times?: number
}

export interface SampleServer {
  app: Hono
  world: World
  /**
   * Makes an operation fail in tests: `injectFault('login', { status: 500 })`. The name "*" stands for all operations.
   * With `undefined` as the fault the operation works again.
   */
  injectFault: (operation: OperationName | '*', fault: Fault | undefined) => void
}

/**
 * Operations that are allowed without a session. `modifyPwd` and `mobileModify` end the session, so a retry has none.
 * `modifyPwd` also replaces a forgotten password.
 */
const allowedWithoutSession: readonly OperationName[] = [
  'login',
  'captchaGet',
  'sendCode',
  'modifyPwd',
  'mobileModify',
]

const megabyte = 1024 * 1024

/**
 * Returns whether the server itself responds to a path: with an operation, a picture or one of its few web pages. All
 * other paths belong to the client.
 */
export const isApiPath = (path: string) => /^\/(kvt-|platform-|static\/|sample\/|webapp\/)/.test(path)

/**
 * Returns the address at which the phone reaches this server: "https://example.com". Prefers the header `origin`,
 * because the address of the request can be wrong behind a proxy.
 */
function originOf({ req }: Context): string {
  const origin = req.header('origin') ?? ''
  return /^https?:/.test(origin) ? origin : new URL(req.url).origin
}

/**
 * Creates a server with new sample data. It serves the API, and with the option `static` also the built client. It
 * doesn't listen on a port: `listen` does. Throws if an environment variable has a wrong value.
 */
export function createServer(options: ServerOptions = {}): SampleServer {
  const { world, operations } = createWorld(options)
  const { print = () => {}, convertResponse = (response) => response } = options
  // The path isn't decoded: a decoded line break could add a false line to the log.
  const requestLine = ({ req }: Context) => `${req.method} ${new URL(req.url).pathname}`
  const app = new Hono()
  const faults = new Map<OperationName | '*', Fault>()

  const employeeOf = (c: Context) => {
    const userId = world.sessions.userOf(c.req.header('x-auth-token') ?? '')
    return userId === undefined ? undefined : world.org.staff(userId)
  }

  async function readRequest(c: Context, { argument }: Operation): Promise<UntypedRequest> {
    const user = employeeOf(c)
    const token = c.req.header('x-auth-token') ?? ''
    const isForm = c.req.header('content-type')?.startsWith('multipart/form-data')
    const form = isForm
      ? await c.req.formData().catch(() => Promise.reject(apiError('badRequest')))
      : undefined
    const text = form ? '' : await c.req.text()
    return {
      get user() {
        if (!user) throw new SignedOut()
        return user
      },
      get body(): Fields<never> {
        if (argument === 'query') return new Fields(c.req.query())
        try {
          return new Fields(text.trim() ? JSON.parse(text) : {})
        } catch {
          throw apiError('badRequest')
        }
      },
      token,
      sessionUserId: world.sessions.ownerOf(token),
      now: () => world.clock.now().getTime(),
      text,
      origin: originOf(c),
      files: form ? [...form.values()].filter((value) => value instanceof File) : [],
    }
  }

  /**
   * Returns the fault that a test has set for one of these operations, undefined if there is none. Counts the call as
   * one of the fault's `times`.
   */
  function takeFault(names: OperationName[]): Fault | undefined {
    const name = [...names, '*' as const].find((name) => faults.has(name))
    const fault = name && faults.get(name)
    if (fault?.times !== undefined && --fault.times <= 0) faults.delete(name!)
    return fault
  }

  /** Returns the response that replaces the operation's response, undefined if the fault is only a delay. */
  async function simulateFault(c: Context, fault: Fault): Promise<Response | undefined> {
    if (fault.noResponse) return new Promise(() => {})
    if (fault.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay))
    if (fault.status === undefined && fault.body === undefined) return undefined
    return c.body(fault.body ?? '', (fault.status ?? 200) as 200)
  }

  app.use(async (c, next) => {
    if (isApiPath(c.req.path)) {
      if (world.settings.requests) print(requestLine(c))
      c.header('Cache-Control', 'no-store')
      world.later.catchUp()
    }
    c.header('X-Content-Type-Options', 'nosniff')
    await next()
  })

  for (const [key, handle] of Object.entries(operations)) {
    const name = key as OperationName
    const operation = table[name]
    const { path } = operation
    const withSamePath = (Object.keys(table) as OperationName[]).filter((other) => table[other].path === path)
    const maxSize = name === 'fileUpload' ? 201 * megabyte : megabyte
    app.post(
      path,
      async (c, next) => {
        const fault = takeFault(withSamePath)
        const replacement = fault && !fault.runFirst && (await simulateFault(c, fault))
        if (replacement) return replacement
        // The session is checked before the body is read, so that requests without a session can't send large files.
        if (!allowedWithoutSession.includes(name) && !employeeOf(c)) throw new SignedOut()
        await next()
        if (fault?.runFirst) c.res = (await simulateFault(c, fault)) ?? c.res
      },
      bodyLimit({ maxSize }),
      async (c) => c.json(convertResponse(await handle(await readRequest(c, operation)))),
    )
  }

  app.onError((error, c) => {
    if (error instanceof ApiError) return c.json({ retCode: error.retCode, retMsg: error.retMsg })
    if (error instanceof SignedOut) return c.json({ retCode: RetCode.signedOut, retMsg: '' }, 401)
    if ('getResponse' in error) return error.getResponse()
    // The phone has closed the connection while it was sending the request: this is no error of the server.
    if ((error as NodeJS.ErrnoException).code === 'ECONNRESET') return c.body(null, 400)
    print(`${requestLine(c)} failed: ${error.stack}`)
    return c.json({ retCode: RetCode.failed, retMsg: '系统错误' }, 500)
  })

  servePages(app, world, employeeOf)
  if (options.static) serveClient(app, options.static)

  return {
    app,
    world,
    injectFault: (operation, fault) =>
      void (fault ? faults.set(operation, { ...fault }) : faults.delete(operation)),
  }
}
