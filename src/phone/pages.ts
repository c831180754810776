// Where the code of a page is found. The phone is told at its start which pages there are;
// nothing is ever loaded from an address.
import type { Component } from 'vue'
import { late } from './late'
import type { SamplePage } from './types'

export type Pages = Record<string, () => Promise<{ default: Component }>>
export type Samples = () => Promise<Record<string, SamplePage>>

const loaders = new Map<string, Pages[string]>()
const loaded = new Map<string, Component>()

let samples: Samples = async () => ({})
let unopened: string | undefined

export function installPages(pages: Pages, given = samples, standIn?: string): void {
  for (const [path, load] of Object.entries(pages)) {
    loaders.set(path, load)
    late(() => fetchPage(path))
  }
  samples = late(given)
  unopened = standIn
}

/** Every page with something to show, by its path; those that aren't there yet too. */
export const samplePages: Samples = () => samples()

export const hasPage = (path: string): boolean => loaders.has(path)
export const pagePaths = (): string[] => [...loaders.keys()]

/** A page that has been fetched already, which then opens within the same frame. */
export const readyPage = (path: string): Component | undefined => loaded.get(path)

export async function fetchPage(path: string): Promise<Component | undefined> {
  const load = loaders.get(path) ?? (await findStandIn(path))
  const component = (await load?.())?.default
  if (component) loaded.set(path, component)
  return component
}

async function findStandIn(path: string): Promise<Pages[string] | undefined> {
  return unopened && Object.hasOwn(await samplePages(), path) ? loaders.get(unopened) : undefined
}
