// The line between a browser and the sample server. What goes wrong does so on it, and so in the same way in every engine.
import { once } from 'node:events'
import { createServer, request, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { pipeline } from 'node:stream'

/** What becomes of an answer. Some servers tell of a file that isn't there with their first page. */
export const faults = {
  lost: (answer) => answer.destroy(),
  torn: (answer) => answer.writeHead(200, { 'content-length': 99 }).write('half', () => answer.destroy()),
  refused: (answer) => answer.writeHead(502).end(),
  replaced: (answer) => answer.writeHead(200, { 'content-type': 'text/html' }).end('<!doctype html>'),
} satisfies Record<string, (answer: ServerResponse) => unknown>

export interface FaultyProxy {
  address: string
  /** what goes wrong just now, by the path that is asked for */
  faultOf(path: string): keyof typeof faults | undefined
  close(): void
}

export async function startFaultyProxy(server: string): Promise<FaultyProxy> {
  const ends = createServer((asked, answer) => {
    const { url = '', method, headers } = asked
    const fault = line.faultOf(url)
    if (fault) return void faults[fault](answer)
    const onward = request(server + url, { method, headers }, (back) => {
      answer.writeHead(back.statusCode!, back.headers)
      // A file that goes while it is read ends its answer here too.
      pipeline(back, answer, () => {})
    })
    asked.pipe(onward.on('error', () => answer.destroy()))
  })
  await once(ends.listen(0, '127.0.0.1'), 'listening')
  const line: FaultyProxy = {
    address: `http://127.0.0.1:${(ends.address() as AddressInfo).port}`,
    faultOf: () => undefined,
    close() {
      ends.close()
      ends.closeAllConnections()
    },
  }
  return line
}
