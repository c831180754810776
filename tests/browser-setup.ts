// Runs once before all tests: finds the browser and builds the fixture pages.
import { rm } from 'node:fs/promises'
import type { TestProject } from 'vitest/node'
import { buildFixtures, provideBrowser } from './browser'
import { engines, missingPrograms } from './engines/engines'

declare module 'vitest' {
  interface ProvidedContext {
    /** the folder of the built fixture pages */
    fixtures: string
  }
}

export default async (project: TestProject) => {
  try {
    provideBrowser()
  } catch (error) {
    console.error((error as Error).message)
    process.exit(1)
  }
  const fixtures = await buildFixtures()
  project.provide('fixtures', fixtures)
  const missing = engines.flatMap(missingPrograms)
  return async () => {
    await rm(fixtures, { recursive: true })
    if (missing.length)
      console.warn(`Not installed: ${missing.join(', ')}. Tests in that engine were skipped, all others ran.`)
  }
}
