// Code that is fetched while the user reads, and what he has asked for meanwhile.
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { fetchNow, importWhole } from '../../src/phone/late'

test.for([
  ['a request sent ahead that was lost takes nobody along', 1, 'the page'],
  ['a line that stays dead is told', 2, 'lost'],
] as const)('%s', async ([, losses, outcome]) => {
  let asked = 0
  const load = () => (asked++ < losses ? Promise.reject(new Error('lost')) : Promise.resolve('the page'))
  expect(await fetchNow(load).catch(({ message }: Error) => message)).toBe(outcome)
  expect(asked).toBe(2)
})

const losses: Record<string, (answer: ServerResponse) => unknown> = {
  'never arrives': (answer) => answer.destroy(),
  'arrives in part': (answer) =>
    answer.writeHead(200, { 'content-length': 99 }).write('half', () => answer.destroy()),
  'is refused by what stands between': (answer) => answer.writeHead(502).end(),
}

test.for(Object.entries(losses))(
  'code of which a file %s is imported once that has come',
  async ([, lose]) => {
    const asked: string[] = []
    const server = createServer(({ url = '' }, answer) => {
      asked.push(url)
      if (url === '/lost.js' && asked.filter((one) => one === url).length === 1) lose(answer)
      else answer.end('code')
    })
    await new Promise<void>((run) => server.listen(0, '127.0.0.1', run))
    onTestFinished(() => void server.close())
    const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`
    let imports = 0
    const load = () => importWhole(async () => ++imports, ['common.js', 'lost.js'], address)

    await expect(load()).rejects.toThrow()
    expect(imports).toBe(0)
    expect(await Promise.all([load(), load()])).toEqual([1, 2])
    expect(asked.toSorted(), 'nothing is fetched twice').toEqual(['/common.js', '/lost.js', '/lost.js'])
  },
)
