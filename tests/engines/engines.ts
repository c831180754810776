// Starts the engines that phones use beside Chromium: Firefox's, and Safari's, which WebKitGTK shares. Both take
// WebDriver commands: WebKit over HTTP, Firefox over a socket (Marionette).
import { spawn, type ChildProcess, type SpawnOptions } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { findProgram } from '../browser'

/** Sends a WebDriver command and returns its result. Throws if the command fails. */
type SendCommand = <Value>(command: string, parameters?: object) => Promise<Value>

interface Engine {
  name: string
  platform: 'android' | 'iOS'
  /** must be installed */
  programs: string[]
  start(): Promise<SendCommand>
}

export const engines: Engine[] = [
  { name: 'Firefox', platform: 'android', programs: ['firefox-esr'], start: startFirefox },
  { name: "Safari's engine", platform: 'iOS', programs: ['WebKitWebDriver', 'Xvfb'], start: startWebKit },
]

/** Returns the programs of an engine that aren't installed. */
export const missingPrograms = ({ programs }: Engine) => programs.filter((program) => !findProgram(program))

/** The size of the window. 500 is the smallest width that browsers allow. */
const height = 900
const widths = { phone: 500, desk: 1100 }

const cleanUps: (() => Promise<unknown>)[] = []

/** Stops all programs that were started here, even if their start has failed. */
export async function stopEngines(): Promise<void> {
  for (const cleanUp of cleanUps.splice(0)) await cleanUp()
}

/** Starts a program without `faketime`: its clock makes these browsers hang. */
function run(program: string, args: string[], { env, ...options }: SpawnOptions = {}): ChildProcess {
  const environment = { ...process.env, LD_PRELOAD: '', ...env }
  const child = spawn(program, args, { stdio: 'ignore', env: environment, ...options })
  const exited = once(child, 'exit')
  cleanUps.push(() => {
    child.kill('SIGKILL')
    return exited
  })
  return child
}

async function startFirefox(): Promise<SendCommand> {
  const profile = await mkdtemp(join(tmpdir(), 'firefox-'))
  await writeFile(join(profile, 'user.js'), 'user_pref("marionette.port", 0);')
  const args = ['--headless', '--marionette', '--remote-allow-system-access', '--profile', profile]
  run('firefox-esr', args)
  cleanUps.push(() => rm(profile, { recursive: true, maxRetries: 5 }))
  const portFile = join(profile, 'MarionetteActivePort')
  let port = ''
  // The file exists before the port is written to it.
  while (!(port = await readFile(portFile, 'utf8').catch(() => ''))) await pause(50)
  const socket = connect(Number(port), '127.0.0.1')

  // Each message starts with its length in bytes and a colon.
  const messages = (async function* () {
    let rest = Buffer.alloc(0)
    for await (const piece of socket) {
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

  const send: SendCommand = async (command, parameters = {}) => {
    const text = JSON.stringify([0, 0, command, parameters])
    socket.write(`${Buffer.byteLength(text)}:${text}`)
    const [, , error, result] = (await messages.next()).value
    if (error) throw new Error(error.message)
    return result.value
  }
  await send('WebDriver:NewSession')
  // This makes Firefox close file choosers at once, as WebKit does. It takes a script in Firefox's own context.
  const handler = 'chrome://remote/content/shared/webdriver/FilePickerHandler.sys.mjs'
  await send('Marionette:SetContext', { value: 'chrome' })
  await send('WebDriver:ExecuteScript', {
    script: `ChromeUtils.importESModule('${handler}').FilePickerHandler.dismissFilePickers({})`,
    args: [],
  })
  await send('Marionette:SetContext', { value: 'content' })
  const names: Record<string, string> = {
    url: 'WebDriver:Navigate',
    actions: 'WebDriver:PerformActions',
    'execute/sync': 'WebDriver:ExecuteScript',
    'window/rect': 'WebDriver:SetWindowRect',
  }
  return (command, parameters) => send(names[command]!, parameters)
}

async function startWebKit(): Promise<SendCommand> {
  const args = ['-displayfd', '3', '-screen', '0', `${widths.desk}x${height}x24`]
  const screen = run('Xvfb', args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] })
  const [number] = await once(screen.stdio[3]!, 'data')
  // The number of a screen is unique on this machine, and so is this port.
  const port = 24_000 + Number(number)
  run('WebKitWebDriver', [`--port=${port}`], { env: { DISPLAY: `:${Number(number)}` } })

  const isListening = () => fetch(`http://127.0.0.1:${port}/status`).then(Boolean, () => false)
  while (!(await isListening())) await pause(50)
  const send = async <Value>(path: string, parameters: object): Promise<Value> => {
    const request = { method: 'POST', body: JSON.stringify(parameters) }
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, request)
    const { value } = (await response.json()) as { value: Value & { message: string } }
    if (!response.ok) throw new Error(value.message)
    return value
  }
  const { sessionId } = await send<{ sessionId: string }>('', { capabilities: {} })
  return (command, parameters = {}) => send(`/${sessionId}/${command}`, parameters)
}

/** Starts an engine with a window as wide as a phone's. Call `stopEngines` at the end, even if this fails. */
export async function openWindow({ start }: Engine) {
  const send = await start()
  const resize = (to: keyof typeof widths) => send('window/rect', { width: widths[to], height })
  await resize('phone')
  return {
    resize,
    open: (url: string) => send('url', { url }),
    /** Returns the value of an expression in the page. */
    evaluate: <Value>(expression: string) =>
      send<Value>('execute/sync', { script: `return ${expression}`, args: [] }),
    click(x: number, y: number) {
      const button = { button: 0 }
      const actions = [
        { type: 'pointerMove', x, y },
        { type: 'pointerDown', ...button },
        { type: 'pointerUp', ...button },
      ]
      return send('actions', { actions: [{ type: 'pointer', id: 'finger', actions }] })
    },
  }
}

export type EngineWindow = Awaited<ReturnType<typeof openWindow>>
