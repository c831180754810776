// The line between a browser and the sample server. What is lost is lost on it, and so in the same way in every engine.
import { once } from 'node:events'
import { createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'

export interface Line {
  address: string
  /** what gets lost just now, by its path */
  loses(path: string): boolean
  close(): void
}

export async function layLine(server: string): Promise<Line> {
  const ends = createServer((asked, answer) => {
    const { url = '', method, headers } = asked
    const lose = () => void answer.destroy()
    if (line.loses(url)) return lose()
    const onward = request(server + url, { method, headers }, (back) => {
      answer.writeHead(back.statusCode!, back.headers)
      back.pipe(answer)
    })
    asked.pipe(onward.on('error', lose))
  })
  await once(ends.listen(0, '127.0.0.1'), 'listening')
  const line: Line = {
    address: `http://127.0.0.1:${(ends.address() as AddressInfo).port}`,
    loses: () => false,
    close() {
      ends.close()
      ends.closeAllConnections()
    },
  }
  return line
}
