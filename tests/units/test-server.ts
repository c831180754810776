// A server of a test's own, with a clock that the test moves, and people who ask it.
import { createServer } from '../../server/app'
import type { ServerSettings } from '../../server/settings'
import { operations, type DataOf, type OperationName } from '../../src/shared/operations'

/** The sample server leaves nothing out that another one may. */
type Everything<Told> = Told extends (infer Row)[]
  ? Everything<Row>[]
  : Told extends object
    ? { [Name in keyof Told]-?: Everything<Told[Name]> }
    : Told
type Told<Name extends OperationName> = Everything<DataOf<Name>>

interface Answered<T> {
  status: number
  retCode: string
  retMsg: string
  data: T
}

export type TestServer = ReturnType<typeof startTestServer>

export function startTestServer(settings: Partial<ServerSettings> = {}) {
  let time = new Date(2024, 4, 20, 10, 0, 0).getTime()
  const { app, world, injectFault } = createServer({
    now: () => new Date(time),
    settings: { delay: 60, ...settings },
  })
  const tokens = new Map<string, string>()

  async function send<Name extends OperationName>(
    token: string,
    name: Name,
    body: unknown = {},
  ): Promise<Answered<Told<Name>>> {
    const { path, argument } = operations[name]
    const query = argument === 'query' ? `?${new URLSearchParams(body as Record<string, string>)}` : ''
    const response = await app.request(path + query, {
      method: 'POST',
      headers: { 'x-auth-token': token, 'content-type': 'application/json' },
      body: query ? '' : typeof body === 'string' ? body : JSON.stringify(body),
    })
    const text = await response.text()
    return {
      status: response.status,
      ...((text.startsWith('{') ? JSON.parse(text) : { retCode: '' }) as Omit<
        Answered<Told<Name>>,
        'status'
      >),
    }
  }

  /** Asks as somebody who is signed in: ask('u-1001', 'loanQuery', { page: 1 }). */
  const request = <Name extends OperationName>(userId: string, name: Name, body?: unknown) => {
    if (!tokens.has(userId)) tokens.set(userId, world.sessions.open(userId))
    return send(tokens.get(userId)!, name, body)
  }

  return {
    app,
    world,
    injectFault,
    send,
    request,
    /** The same, and the answer must be a success: gives its data. */
    async requestData<Name extends OperationName>(
      userId: string,
      name: Name,
      body?: unknown,
    ): Promise<Told<Name>> {
      const answer = await request(userId, name, body)
      if (answer.retCode !== '200') throw new Error(`${name}: ${answer.retCode} ${answer.retMsg}`)
      return answer.data
    },
    wait: (seconds: number) => void (time += seconds * 1000),
  }
}
