// The built client as `npm start` runs it: what is printed, what is missing, and the way in with what was printed.
import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm, symlink } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { built } from '../app'
import { openBrowser, phoneSize } from '../browser'
import { tap } from '../user'

// A checkout of its own, which hasn't been built yet.
let home: string
beforeAll(async () => {
  home = await mkdtemp(join(tmpdir(), 'newcomer-'))
  for (const part of ['package.json', 'server', 'src/shared']) {
    await cp(part, join(home, part), { recursive: true })
  }
  await symlink(resolve('node_modules'), join(home, 'node_modules'))
})
afterAll(() => rm(home, { recursive: true }))

const start = ['--import', 'tsx', 'server/main.ts']
const surroundings = (port: string) => ({ cwd: home, env: { ...process.env, PORT: port } })
const failure = (port: string) =>
  promisify(execFile)(process.execPath, start, surroundings(port)).then(
    () => 'started',
    ({ code, stderr }: { code: number; stderr: string }) => [code, stderr.trim()],
  )

test('a newcomer is told what is missing, and signs in with what the server prints', async () => {
  expect(await failure('0')).toEqual([1, expect.stringMatching(/^The client has not been built yet.*$/)])
  await symlink(resolve(built), join(home, 'dist'))
  expect(await failure('http')).toEqual([1, expect.stringMatching(/^PORT must be a number.*$/)])

  const server = spawn(process.execPath, start, surroundings('0'))
  const browser = await openBrowser()
  try {
    let printed = ''
    const [, address = '', port = '', number = '', password = ''] = await new Promise<string[]>((found) =>
      server.stdout.on('data', (text) => {
        printed += text
        const all = /(http\S+:(\d+))[^]* (\d{11}) .* (\S+)\n/.exec(printed)
        if (all) found(all)
      }),
    )
    expect(await failure(port)).toEqual([1, expect.stringMatching(/^Port \d+ is in use.*$/)])

    const page = await browser.newPage(phoneSize)
    await page.goto(address)
    await page.getByPlaceholder('请输入您的手机号').fill(number)
    await page.getByPlaceholder('请输入密码').fill(password)
    await tap(page, '登录')
    await page.locator('[data-page="components/main/main-mv"]').waitFor()
  } finally {
    server.kill()
    await Promise.all([once(server, 'exit'), browser.close()])
  }
})
