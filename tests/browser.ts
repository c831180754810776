// Finds and starts Chromium for the tests, and builds and serves the fixture pages.
import { execFileSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { build, preview } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const fixturePage = 'tests/pages/fixtures/index.html'

// The headless shell comes first: it renders the same pages with half of the work.
const browserNames = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
]
const usualPaths = [
  '/usr/bin/chromium',
  '/snap/bin/chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Google\\Chrome\\Application\\chrome.exe',
]

function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** Returns the path of the first of these programs that is on the PATH, undefined if none is. */
export function findProgram(...names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isExecutable)
}

const findBrowser = () => findProgram(...browserNames) ?? usualPaths.find(isExecutable)

/** Returns the path of the browser. If it is missing, root on Debian installs it; for others this throws an error. */
export function provideBrowser(): string {
  const named = process.env.CHROMIUM
  if (named && !isExecutable(named))
    throw new Error(`The setting CHROMIUM names ${named}, which can't be run.`)
  const found = named || findBrowser()
  if (found) return found
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    const install = (...args: string[]) =>
      execFileSync('apt-get', args, {
        stdio: 'ignore',
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      })
    install('update')
    install('install', '-y', '--no-install-recommends', 'chromium-headless-shell', 'fonts-noto-cjk')
    const installed = findBrowser()
    if (installed) return installed
  }
  throw new Error(
    'The browser tests need Chrome or Chromium: install it, or name its file in the setting CHROMIUM.',
  )
}

export async function openBrowser(): Promise<Browser> {
  return chromium.launch({ executablePath: provideBrowser() })
}

/** A phone without animations. */
export const phoneSize: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  locale: 'zh-CN',
  reducedMotion: 'reduce',
}

/** A phone with the animations of pages, boxes and wheels, as most phones have them. */
export const animatedPhone: BrowserContextOptions = { ...phoneSize, reducedMotion: 'no-preference' }

/**
 * Builds the fixture pages: small pages without business logic, for tests of the phone and of single widgets. Returns
 * their folder, which the caller has to delete. A development server for each test file would be simpler, but several
 * at a time damage each other's cache of dependencies.
 */
export async function buildFixtures(): Promise<string> {
  const outDir = await mkdtemp(join(tmpdir(), 'fixtures-'))
  await build({
    root,
    logLevel: 'error',
    build: { outDir, emptyOutDir: true, rolldownOptions: { input: join(root, fixturePage) } },
  })
  return outDir
}

/** Serves the built fixture pages. `?page=` after the address opens one of them, such as `?page=lists`. */
export async function serveFixtures(outDir: string): Promise<{ address: string; close(): Promise<void> }> {
  const server = await preview({
    root,
    logLevel: 'error',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  })
  return { address: `${server.resolvedUrls!.local[0]}${fixturePage}`, close: () => server.close() }
}

/** Collects the page's exceptions and console errors from now on. Check the returned list at the end of a test. */
export function pageErrors(page: Page): string[] {
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.message))
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text())
  })
  return errors
}
