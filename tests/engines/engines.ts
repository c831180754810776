// The engines beside Chromium that phones have: Firefox's, and Safari's, which WebKitGTK shares. Both are told by the
// commands of WebDriver what to do: WebKit over HTTP, Firefox over a line of its own.
import { spawn, type ChildProcess, type SpawnOptions } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { findProgram } from '../browser'

type Tell = <Value>(command: string, given?: object) => Promise<Value>

interface Engine {
  name: string
  platform: 'android' | 'iOS'
  /** the programs that have to be installed */
  programs: string[]
  start(): Promise<Tell>
}

export const engines: Engine[] = [
  { name: 'Firefox', platform: 'android', programs: ['firefox-esr'], start: startFirefox },
  { name: "Safari's engine", platform: 'iOS', programs: ['WebKitWebDriver', 'Xvfb'], start: startWebKit },
]

export const missingPrograms = ({ programs }: Engine) => programs.filter((program) => !findProgram(program))

/** Of a window; that of a phone is as narrow as browsers let it be. */
const height = 900
const widths = { phone: 500, desk: 1100 }

const ends: (() => Promise<unknown>)[] = []

/** Ends all that was started here, also what has never come to work. */
export async function endEngines(): Promise<void> {
  for (const end of ends.splice(0)) await end()
}

/** Starts a program without the clock that `faketime` has set: these browsers hang with it. */
function run(program: string, args: string[], { env, ...options }: SpawnOptions = {}): ChildProcess {
  const surroundings = { ...process.env, LD_PRELOAD: '', ...env }
  const started = spawn(program, args, { stdio: 'ignore', env: surroundings, ...options })
  const ended = once(started, 'exit')
  ends.push(() => {
    started.kill('SIGKILL')
    return ended
  })
  return started
}

async function startFirefox(): Promise<Tell> {
  const profile = await mkdtemp(join(tmpdir(), 'firefox-'))
  await writeFile(join(profile, 'user.js'), 'user_pref("marionette.port", 0);')
  const args = ['--headless', '--marionette', '--remote-allow-system-access', '--profile', profile]
  run('firefox-esr', args)
  ends.push(() => rm(profile, { recursive: true, maxRetries: 5 }))
  const told = join(profile, 'MarionetteActivePort')
  let port = ''
  // The file is there before its text.
  while (!(port = await readFile(told, 'utf8').catch(() => ''))) await pause(50)
  const line = connect(Number(port), '127.0.0.1')

  // Each message begins with its length.
  const messages = (async function* () {
    let rest = Buffer.alloc(0)
    for await (const piece of line) {
      rest = Buffer.concat([rest, piece])
      for (let colon; (colon = rest.indexOf(':')) > 0;) {
        const end = colon + 1 + Number(rest.subarray(0, colon))
        if (rest.length < end) break
        yield JSON.parse(rest.subarray(colon + 1, end).toString())
        rest = rest.subarray(end)
      }
    }
  })()
  await messages.next()

  const tell: Tell = async (command, given = {}) => {
    const text = JSON.stringify([0, 0, command, given])
    line.write(`${Buffer.byteLength(text)}:${text}`)
    const [, , error, answer] = (await messages.next()).value
    if (error) throw new Error(error.message)
    return answer.value
  }
  await tell('WebDriver:NewSession')
  // It closes choosers as WebKit does, if it is told so by a script of its own.
  const handler = 'chrome://remote/content/shared/webdriver/FilePickerHandler.sys.mjs'
  await tell('Marionette:SetContext', { value: 'chrome' })
  await tell('WebDriver:ExecuteScript', {
    script: `ChromeUtils.importESModule('${handler}').FilePickerHandler.dismissFilePickers({})`,
    args: [],
  })
  await tell('Marionette:SetContext', { value: 'content' })
  const names: Record<string, string> = {
    url: 'WebDriver:Navigate',
    actions: 'WebDriver:PerformActions',
    'execute/sync': 'WebDriver:ExecuteScript',
    'window/rect': 'WebDriver:SetWindowRect',
  }
  return (command, given) => tell(names[command]!, given)
}

async function startWebKit(): Promise<Tell> {
  const args = ['-displayfd', '3', '-screen', '0', `${widths.desk}x${height}x24`]
  const screen = run('Xvfb', args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] })
  const [number] = await once(screen.stdio[3]!, 'data')
  // No other screen of this machine has its number, and so no other driver the port.
  const port = 24_000 + Number(number)
  run('WebKitWebDriver', [`--port=${port}`], { env: { DISPLAY: `:${Number(number)}` } })

  const isListening = () => fetch(`http://127.0.0.1:${port}/status`).then(Boolean, () => false)
  while (!(await isListening())) await pause(50)
  const send = async <Value>(path: string, given: object): Promise<Value> => {
    const order = { method: 'POST', body: JSON.stringify(given) }
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, order)
    const { value } = (await answer.json()) as { value: Value & { message: string } }
    if (!answer.ok) throw new Error(value.message)
    return value
  }
  const { sessionId } = await send<{ sessionId: string }>('', { capabilities: {} })
  return (command, given = {}) => send(`/${sessionId}/${command}`, given)
}

/** A window of an engine, and the few things that the cases do with it. */
export async function openWindow({ start }: Engine) {
  const tell = await start()
  const widen = (to: keyof typeof widths) => tell('window/rect', { width: widths[to], height })
  await widen('phone')
  return {
    widen,
    open: (url: string) => tell('url', { url }),
    /** Answers what an expression is worth in the page. */
    ask: <Value>(expression: string) =>
      tell<Value>('execute/sync', { script: `return ${expression}`, args: [] }),
    click(x: number, y: number) {
      const button = { button: 0 }
      const actions = [
        { type: 'pointerMove', x, y },
        { type: 'pointerDown', ...button },
        { type: 'pointerUp', ...button },
      ]
      return tell('actions', { actions: [{ type: 'pointer', id: 'finger', actions }] })
    },
  }
}

export type Window = Awaited<ReturnType<typeof openWindow>>
