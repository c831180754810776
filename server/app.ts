// The server's address space: the operations of the client's table, a few pages and files, and the built client.
import { Hono } from 'hono'
import type { Context } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { RetCode } from '../src/shared/codes/ret-code'
import { operations as table, type Operation, type OperationName } from '../src/shared/operations'
import type { ResponseRecord } from '../src/shared/records/response'
import { serveClient } from './client'
import { Fields } from './fields'
import type { UntypedRequest } from './operations'
import { servePages } from './pages'
import { ApiError, apiError, SignedOut } from './responses'
import { createWorld, type World, type WorldOptions } from './world'

export interface ServerOptions extends WorldOptions {
  /** the folder of the built client */
  static?: string
  /** how another server would write an answer of this one, for tests of the client */
  write?: (answer: ResponseRecord) => unknown
}

/** How an operation misbehaves, for tests of the client. */
export interface Fault {
  /** milliseconds before the answer */
  delay?: number
  /** an HTTP status in place of the answer */
  status?: number
  /** a body in place of the answer */
  body?: string
  /** no answer at all */
  noResponse?: boolean
  /** does first what was asked, so that only the answer is lost */
  runFirst?: boolean
  /** for so many requests only */
  times?: number
}

export type InjectFault = (operation: OperationName | '*', how: Fault | undefined) => void

/**
 * These may be called before somebody has signed in, or sent again after they have ended the session; each checks what
 * it needs itself.
 */
const open: readonly OperationName[] = ['login', 'captchaGet', 'sendCode', 'modifyPwd', 'mobileModify']

const megabyte = 1024 * 1024

export const isApiPath = (path: string) => /^\/(kvt-|platform-|static\/|sample\/|webapp\/)/.test(path)

/** Where the phone finds this server: its browser knows, also where a proxy has changed the address on the way. */
function originOf({ req }: Context): string {
  const told = req.header('origin') ?? ''
  return /^https?:/.test(told) ? told : new URL(req.url).origin
}

export function createServer(options: ServerOptions = {}): {
  app: Hono
  world: World
  injectFault: InjectFault
} {
  const { world, operations } = createWorld(options)
  const { print = () => {}, write = (answer) => answer } = options
  // The path as it came: decoded it could write lines of its own.
  const requestLine = ({ req }: Context) => `${req.method} ${new URL(req.url).pathname}`
  const app = new Hono()
  const behaviours = new Map<OperationName | '*', Fault>()

  const employeeOf = (c: Context) => {
    const userId = world.sessions.userOf(c.req.header('x-auth-token') ?? '')
    return userId === undefined ? undefined : world.org.staff(userId)
  }

  async function read(c: Context, { argument }: Operation): Promise<UntypedRequest> {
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

  /** What a test has asked for; undefined when the operation behaves. */
  function behaviourOf(names: OperationName[]): Fault | undefined {
    const name = [...names, '*' as const].find((name) => behaviours.has(name))
    const how = name && behaviours.get(name)
    if (how?.times !== undefined && --how.times <= 0) behaviours.delete(name!)
    return how
  }

  async function misbehave(c: Context, how: Fault): Promise<Response | undefined> {
    if (how.noResponse) return new Promise(() => {})
    if (how.delay) await new Promise((resolve) => setTimeout(resolve, how.delay))
    if (how.status === undefined && how.body === undefined) return undefined
    return c.body(how.body ?? '', (how.status ?? 200) as 200)
  }

  app.use(async (c, next) => {
    if (isApiPath(c.req.path)) {
      if (world.settings.requests) print(requestLine(c))
      c.header('Cache-Control', 'no-store')
    }
    c.header('X-Content-Type-Options', 'nosniff')
    world.later.catchUp()
    await next()
  })

  for (const [key, handle] of Object.entries(operations)) {
    const name = key as OperationName
    const operation = table[name]
    const { path } = operation
    const sharing = (Object.keys(table) as OperationName[]).filter((other) => table[other].path === path)
    const maxSize = name === 'fileUpload' ? 201 * megabyte : megabyte
    app.post(
      path,
      async (c, next) => {
        const how = behaviourOf(sharing)
        const instead = how && !how.runFirst && (await misbehave(c, how))
        if (instead) return instead
        // Before anything of the body is read.
        if (!open.includes(name) && !employeeOf(c)) throw new SignedOut()
        await next()
        if (how?.runFirst) c.res = (await misbehave(c, how)) ?? c.res
      },
      bodyLimit({ maxSize }),
      async (c) => c.json(write(await handle(await read(c, operation)))),
    )
  }

  app.onError((error, c) => {
    if (error instanceof ApiError) return c.json({ retCode: error.retCode, retMsg: error.retMsg })
    if (error instanceof SignedOut) return c.json({ retCode: RetCode.signedOut, retMsg: '' }, 401)
    if ('getResponse' in error) return error.getResponse()
    // The phone has hung up while it was sending: that is no fault, and nobody hears the answer.
    if ((error as NodeJS.ErrnoException).code === 'ECONNRESET') return c.body(null, 400)
    print(`${requestLine(c)} failed: ${error.stack}`)
    return c.json({ retCode: RetCode.failed, retMsg: '系统错误' }, 500)
  })

  servePages(app, world, employeeOf)
  if (options.static) serveClient(app, options.static)

  return {
    app,
    world,
    injectFault: (operation, how) =>
      void (how ? behaviours.set(operation, { ...how }) : behaviours.delete(operation)),
  }
}
