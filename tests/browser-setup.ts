// Looks for the browser and builds the trial pages once, before the tests that want them start side by side.
import { rm } from 'node:fs/promises'
import type { TestProject } from 'vitest/node'
import { buildTrial, provideBrowser } from './browser'
import { engines, missingPrograms } from './engines/engines'

declare module 'vitest' {
  interface ProvidedContext {
    /** the folder of the trial pages */
    trial: string
  }
}

export default async (project: TestProject) => {
  try {
    provideBrowser()
  } catch (error) {
    console.error((error as Error).message)
    process.exit(1)
  }
  const trial = await buildTrial()
  project.provide('trial', trial)
  const missing = engines.flatMap(missingPrograms)
  return async () => {
    await rm(trial, { recursive: true })
    if (missing.length)
      console.warn(`Not installed: ${missing.join(', ')}. Tests in that engine were skipped, all others ran.`)
  }
}
