// A phone without a screen, and a server whose responses a test chooses: what the modules in src/shared need.
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Environment, HttpResponse, Phone } from '@/phone'

const base = 'file://assets/dist/'

/** Resolves in a later turn, as all results of a real phone do. */
const inLaterTurn = <T>(value: T): Promise<T> => new Promise((resolve) => setImmediate(() => resolve(value)))

interface Page {
  address: string
  host?: Page
  life: 'open' | 'closing' | 'closed'
}

/**
 * Creates a phone with an empty storage. `open` opens a page and returns the phone as that page sees it. `stack`
 * returns the paths of the open pages, `lines` are those of the debug log.
 */
export function createPhone(environment: Partial<Environment> = {}) {
  const stored = new Map<string, string>()
  const pages: Page[] = []
  const toasts: unknown[] = []
  const lines: string[] = []

  const rootPage = (page: Page): Page => (page.host ? rootPage(page.host) : page)
  const openPages = () => pages.filter((page) => page.life === 'open' && !page.host)

  function close(closing: Page[]): void {
    for (const page of pages) {
      if (page.life !== 'open' || !closing.includes(rootPage(page))) continue
      page.life = 'closing'
      setImmediate(() => (page.life = 'closed'))
    }
  }

  /** Opens a page on top of the stack, or embedded in `host`. */
  function open(path: string, host?: Page): Phone & { page: Page } {
    const page: Page = { address: path.startsWith('file:') ? path : base + path, host, life: 'open' }
    if (path.endsWith('login-mv')) close(openPages())
    pages.push(page)
    const phone = {
      page,
      address: page.address,
      environment: {
        platform: 'android',
        release: '2',
        appName: 'Morva',
        appVersion: '2.3.0',
        osVersion: '14',
        buildVersion: '7',
        debug: false,
        deviceWidth: 1080,
        deviceHeight: 2160,
        ...environment,
      },
      navigator: {
        push: ({ address }: { address: string }) => void (page.life !== 'closed' && open(address)),
        pop: () => page.life !== 'closed' && close([rootPage(page)]),
      },
      storage: {
        read(key: string) {
          const data = stored.get(key)
          return inLaterTurn(data === undefined ? { result: 'failed' } : { result: 'success', data })
        },
        write(key: string, value: unknown) {
          stored.set(key, String(value))
          return inLaterTurn({ result: 'success' })
        },
        remove: (key: string) => inLaterTurn({ result: stored.delete(key) }),
        keepOnly(keys: string[]) {
          for (const key of stored.keys()) if (!keys.includes(key)) stored.delete(key)
          return inLaterTurn({ result: 'success' })
        },
      },
      async http({
        method,
        address,
        headers,
        body,
        timeout,
      }: Parameters<Phone['http']>[0]): Promise<HttpResponse> {
        try {
          const signal = AbortSignal.timeout(timeout ?? 15_000)
          const response = await fetch(address, { method, headers, body, signal })
          return await inLaterTurn({ status: response.status, ok: response.ok, body: await response.text() })
        } catch {
          return inLaterTurn({ status: -1, ok: false, body: '' })
        }
      },
      native: {
        wxtoast: { isNotificationEnabled: (text: unknown) => toasts.push(text) },
        activity: { setBadge() {}, setMsg() {} },
      },
      toast: (text: unknown) => toasts.push(text),
      log: (line: string) => lines.push(line),
      // Runs after everything that awaits the same response, and before the next response.
      afterTurn: (run: () => void) => queueMicrotask(() => process.nextTick(run)),
      alive: () => page.life === 'open',
    }
    return phone as unknown as Phone & { page: Page }
  }

  return {
    open,
    stored,
    toasts,
    lines,
    stack: () => openPages().map((page) => page.address.replace(base, '')),
  }
}

export interface ReceivedRequest {
  method?: string
  url?: string
  headers: IncomingHttpHeaders
  body: string
}

type Reply = { status?: number; body?: string }

/** Starts an HTTP server. `reply` returns the response to each request, and may take as long as it likes. */
export async function startServer(reply: (request: ReceivedRequest) => Reply | Promise<Reply>) {
  const server: Server = createServer(async (request, response) => {
    let body = ''
    for await (const piece of request) body += piece
    const { method, url, headers } = request
    const { status = 200, body: text = '' } = await reply({ method, url, headers, body })
    response.writeHead(status).end(text)
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop() {
      server.closeAllConnections()
      server.close()
    },
  }
}
