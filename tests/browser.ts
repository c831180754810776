// Finds Chromium for the tests and drives it, and builds and serves the trial pages.
import { execFileSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { build, preview } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const trialPage = 'tests/pages/trial/index.html'

// The shell without a window draws the same pages with half of the work.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
]
const usualPlaces = [
  '/usr/bin/chromium',
  '/snap/bin/chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Google\\Chrome\\Application\\chrome.exe',
]

function runs(file: string): boolean {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The first of these programs that is on the PATH. */
export function findProgram(...names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(runs)
}

const findBrowser = () => findProgram(...names) ?? usualPlaces.find(runs)

/** Makes sure that there is a browser. Debian's root may install one; anybody else is told what is missing. */
export function provideBrowser(): string {
  const named = process.env.CHROMIUM
  if (named && !runs(named)) throw new Error(`The setting CHROMIUM names ${named}, which can't be run.`)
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

export const phoneSize: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  locale: 'zh-CN',
  reducedMotion: 'reduce',
}

/** A phone on which pages, boxes and wheels are seen moving, as on most. */
export const inMotion: BrowserContextOptions = { ...phoneSize, reducedMotion: 'no-preference' }

/**
 * Builds the trial pages: small pages that show how the phone behaves, without any business. They are built and not
 * served from their sources, since development servers side by side spoil one another's store of libraries.
 */
export async function buildTrial(): Promise<string> {
  const outDir = await mkdtemp(join(tmpdir(), 'trial-'))
  await build({
    root,
    logLevel: 'error',
    build: { outDir, emptyOutDir: true, rolldownOptions: { input: join(root, trialPage) } },
  })
  return outDir
}

export async function serveTrial(outDir: string): Promise<{ address: string; close(): Promise<void> }> {
  const server = await preview({
    root,
    logLevel: 'error',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  })
  return { address: `${server.resolvedUrls!.local[0]}${trialPage}`, close: () => server.close() }
}

/** Faults that a page wrote to the console; a test that expects none looks here at its end. */
export function pageErrors(page: Page): string[] {
  const faults: string[] = []
  page.on('pageerror', (error) => faults.push(error.message))
  page.on('console', (message) => {
    if (message.type() === 'error') faults.push(message.text())
  })
  return faults
}
