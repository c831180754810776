// The sample server for a unit test: it doesn't listen, and only the test moves its clock.
import { operations, type DataOf, type OperationName } from '#domain/operations'
import { createServer } from '../../server/app'
import type { ServerSettings } from '../../server/settings'

/** The data with all its fields: the sample server sends also those that other servers may leave out. */
type Complete<Data> = Data extends (infer Row)[]
  ? Complete<Row>[]
  : Data extends object
    ? { [Name in keyof Data]-?: Complete<Data[Name]> }
    : Data
type CompleteData<Name extends OperationName> = Complete<DataOf<Name>>

interface TestResponse<T> {
  status: number
  retCode: string
  retMsg: string
  data: T
}

export type TestServer = ReturnType<typeof startTestServer>

/** Creates a server with new sample data. Its time is 2024-05-20 10:00 in China, a Monday. */
export function startTestServer(settings: Partial<ServerSettings> = {}) {
  let time = Date.parse('2024-05-20T10:00:00+08:00')
  const { app, world, injectFault } = createServer({
    now: () => new Date(time),
    settings: { delay: 60, ...settings },
  })
  const tokens = new Map<string, string>()

  /** Sends a request with a session token. "" stands for no session. */
  async function send<Name extends OperationName>(
    token: string,
    name: Name,
    body: unknown = {},
  ): Promise<TestResponse<CompleteData<Name>>> {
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
        TestResponse<CompleteData<Name>>,
        'status'
      >),
    }
  }

  /** Sends a request as a signed-in user: `request('u-1001', 'loanQuery', { page: 1 })`. */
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
    /** Like `request`, but returns only the data, and throws if the response isn't a success. */
    async requestData<Name extends OperationName>(
      userId: string,
      name: Name,
      body?: unknown,
    ): Promise<CompleteData<Name>> {
      const { retCode, retMsg, data } = await request(userId, name, body)
      if (retCode !== '200') throw new Error(`${name}: ${retCode} ${retMsg}`)
      return data
    },
    /** Moves the clock forward. Jobs that are due by then run at the next request. */
    wait: (seconds: number) => void (time += seconds * 1000),
  }
}
