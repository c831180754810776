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

export function installPages(pages: Pages, given = samples): void {
  for (const [path, load] of Object.entries(pages)) {
    loaders.set(path, load)
    late(() => fetchPage(path))
  }
  samples = late(given)
}

/** Every page with something to show, by its path. */
export const samplePages: Samples = () => samples()

export const hasPage = (path: string): boolean => loaders.has(path)
export const pagePaths = (): string[] => [...loaders.keys()]

/** A page that has been fetched already, which then opens within the same frame. */
export const readyPage = (path: string): Component | undefined => loaded.get(path)

/** To be asked for a page that there is. */
export async function fetchPage(path: string): Promise<Component> {
  const { default: component } = await loaders.get(path)!()
  loaded.set(path, component)
  return component
}
