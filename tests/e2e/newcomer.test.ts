// `npm start`: its error messages, signing in with what it prints, and stopping it.
import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm, symlink } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { clientFolder } from '../app'
import { openBrowser, phoneSize } from '../browser'
import { waitForPage } from '../user'

// The folder of a copy of the project that hasn't been built yet.
let home: string
const parts = [
  'package.json',
  'domain',
  'scripts',
  'server',
  'src',
  'index.html',
  'tsconfig.json',
  'vite.config.ts',
]
beforeAll(async () => {
  home = await mkdtemp(join(tmpdir(), 'newcomer-'))
  for (const part of parts) await cp(part, join(home, part), { recursive: true })
  await symlink(resolve('node_modules'), join(home, 'node_modules'))
})
afterAll(() => rm(home, { recursive: true }))

const start = ['--import', 'tsx', 'server/main.ts']
const optionsFor = (port: string) => ({ cwd: home, env: { ...process.env, PORT: port } })
/** Starts the server. Returns its exit code and its error message, or 'started' if it ends without an error. */
const failure = (port: string) =>
  promisify(execFile)(process.execPath, start, optionsFor(port)).then(
    () => 'started',
    ({ code, stderr }: { code: number; stderr: string }) => [code, stderr.trim()],
  )

test('the server says what is missing, and prints an address and an account that work', async () => {
  expect(await failure('0')).toEqual([1, expect.stringMatching(/^The client has not been built yet.*$/)])
  const dist = join(home, 'dist')
  await symlink(resolve(clientFolder), dist)
  expect(await failure('http')).toEqual([1, expect.stringMatching(/^PORT must be a number.*$/)])

  const server = spawn(process.execPath, start, optionsFor('0'))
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
    // Sign in with the keyboard alone, in the fields that password managers look for.
    await page.locator('form [autocomplete=username]').fill(number)
    await page.keyboard.press('Tab')
    await page.locator('form [autocomplete=current-password]:focus').waitFor()
    await page.keyboard.type(password)
    await page.keyboard.press('Enter')
    await waitForPage(page, 'main-mv')

    // After an update the user is still signed in, but records that the new version may not understand are gone.
    await page.waitForFunction(() => localStorage['page.userID'])
    await page.evaluate(() => {
      Object.assign(localStorage, { 'page.consume': '{}', 'phone.records': 'earlier' })
    })
    await page.goto(`${address}/?page=components/personal/my-card`)
    await waitForPage(page, 'my-card')
    expect(
      await page.evaluate(() => ['userID', 'loginNo', 'consume'].map((key) => !!localStorage[`page.${key}`])),
    ).toEqual([true, true, false])
  } finally {
    server.kill()
    await Promise.all([once(server, 'exit'), browser.close()])
    // The next test builds the client here. It must not overwrite the one that all tests use.
    await rm(dist)
  }
})

test('stopping `npm start` stops the server', async () => {
  const npm = spawn('npm', ['start'], optionsFor('0'))
  let printed = ''
  const address = await new Promise<string>((found) =>
    npm.stdout.on('data', (text) => {
      printed += text
      const [url] = /http\S+(?= )/.exec(printed) ?? []
      if (url) found(url)
    }),
  )
  const isServed = () =>
    fetch(address).then(
      ({ ok }) => ok,
      () => false,
    )
  expect(await isServed()).toBe(true)
  npm.kill()
  await expect.poll(isServed).toBe(false)
})
