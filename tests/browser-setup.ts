// Looks for the browser and builds the trial pages once, before the tests that want them start side by side.
import { rm } from 'node:fs/promises'
import type { TestProject } from 'vitest/node'
import { buildTrial, provideBrowser } from './browser'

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
  return () => rm(trial, { recursive: true })
}
