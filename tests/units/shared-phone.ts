// A phone without a screen, and a server that answers as a test tells it to: what the shared services need.
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Environment, HttpResponse, Phone } from '@/phone'

const base = 'file://assets/dist/'

/** What was asked for arrives in a later turn. */
const later = <T>(value: T): Promise<T> => new Promise((resolve) => setImmediate(() => resolve(value)))

/**
 * An embedded page has a host, and it opens and closes with the outermost one. `life` only moves
 * forward, from open through closing to closed.
 */
interface Page {
  address: string
  host?: Page
  life: 'open' | 'closing' | 'closed'
}

export function createPhone(environment: Partial<Environment> = {}) {
  const stored = new Map<string, string>()
  const pages: Page[] = []
  const toasts: unknown[] = []
  const lines: string[] = []

  // Climbs to the outermost host; a page without a host is its own holder.
  const holder = (page: Page): Page => (page.host ? holder(page.host) : page)
  const opened = () => pages.filter((page) => page.life === 'open' && !page.host)

  function close(gone: Page[]): void {
    for (const page of pages) {
      // Comparing holders takes embedded pages along with their host. Pages that are already
      // closing are skipped, so a second pop changes nothing.
      if (page.life !== 'open' || !gone.includes(holder(page))) continue
      page.life = 'closing'
      // The page stays in closing until a later turn. Meanwhile alive() is false, but the page can
      // still push another one.
      setImmediate(() => (page.life = 'closed'))
    }
  }

  /** Opens a page, on the stack or embedded in another one, and gives its own view of the phone. */
  function open(path: string, host?: Page): Phone & { page: Page } {
    const page: Page = { address: path.startsWith('file:') ? path : base + path, host, life: 'open' }
    // Signing in replaces the whole stack. This must come before the new page is added, or it
    // would close itself too.
    if (path.endsWith('login-mv')) close(opened())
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
        // A pop from an embedded page closes its outermost host, and with it the other pages
        // embedded there.
        pop: () => page.life !== 'closed' && close([holder(page)]),
      },
      storage: {
        read(key: string) {
          const data = stored.get(key)
          return later(data === undefined ? { result: 'failed' } : { result: 'success', data })
        },
        write(key: string, value: unknown) {
          // The value is stored at once, as a text; only the confirmation comes later. A test that
          // looks into `stored` needn't wait for it.
          stored.set(key, String(value))
          return later({ result: 'success' })
        },
        remove: (key: string) => later({ result: stored.delete(key) }),
        keepOnly(keys: string[]) {
          // A Map allows its entries to be deleted while its keys are being walked through.
          for (const key of stored.keys()) if (!keys.includes(key)) stored.delete(key)
          return later({ result: 'success' })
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
          const answer = await fetch(address, { method, headers, body, signal })
          // The body is read within the try, so a timeout or a break in the middle of it ends in
          // the catch as well.
          return await later({ status: answer.status, ok: answer.ok, body: await answer.text() })
        } catch {
          // A failed request never rejects: status -1 stands for no answer, whether the connection
          // failed or time ran out.
          return later({ status: -1, ok: false, body: '' })
        }
      },
      native: { wxtoast: { isNotificationEnabled: (text: unknown) => toasts.push(text) } },
      toast: (text: unknown) => toasts.push(text),
      log: (line: string) => lines.push(line),
      // Behind everything that waits for the same answer, and before the next one arrives.
      afterTurn: (run: () => void) => queueMicrotask(() => process.nextTick(run)),
      alive: () => page.life === 'open',
    }
    return phone as unknown as Phone & { page: Page }
  }

  // The stack lists open pages from bottom to top, without embedded ones, and with the common
  // start of their addresses removed.
  return { open, stored, toasts, lines, stack: () => opened().map((page) => page.address.replace(base, '')) }
}

export interface Sent {
  method?: string
  url?: string
  headers: IncomingHttpHeaders
  body: string
}

type Reply = { status?: number; body?: string }

/** `reply` may keep an answer back for as long as it likes. */
export async function startServer(reply: (sent: Sent) => Reply | Promise<Reply>) {
  const server: Server = createServer(async (request, response) => {
    let body = ''
    for await (const piece of request) body += piece
    const { method, url, headers } = request
    const { status = 200, body: text = '' } = await reply({ method, url, headers, body })
    response.writeHead(status).end(text)
  })
  // Port 0 lets the system pick a free port, which is known only once the server listens. The
  // address below is therefore read after this wait.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop() {
      // Connections whose reply is still held back would keep close() from finishing, so they are
      // cut first.
      server.closeAllConnections()
      server.close()
    },
  }
}
