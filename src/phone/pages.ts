// Loads the code of pages. `startPhone` sets which pages exist.
import type { Component } from 'vue'
import type { SamplePage } from './types'

export type Pages = Record<string, () => Promise<{ default: Component }>>
export type Samples = () => Promise<Record<string, SamplePage>>

const loaders = new Map<string, Pages[string]>()
const loaded = new Map<string, Component>()

let samples: Samples = async () => ({})

/** Sets which pages exist. Call it before the first page opens. The options of `startPhone` explain the parameters. */
export function installPages(
  pages: Pages,
  first: Record<string, Component> = {},
  loadSamples = samples,
): void {
  for (const [path, component] of Object.entries(first)) loaded.set(path, component)
  for (const [path, load] of Object.entries(pages)) loaders.set(path, load)
  samples = loadSamples
}

/** Loads sample parameters and data of all pages, by path, for the panel. */
export const samplePages: Samples = () => samples()

export const hasPage = (path: string): boolean => loaded.has(path) || loaders.has(path)
export const pagePaths = (): string[] => [...loaders.keys()]

/** Returns a page's component, or undefined if its code hasn't been loaded yet. */
export const readyPage = (path: string): Component | undefined => loaded.get(path)

/**
 * Loads the code of a page and resolves to its component. `path` has no parameters, such as "components/main/search".
 * Throws if the code can't be loaded, or if there is no such page.
 */
export async function fetchPage(path: string): Promise<Component> {
  const { default: component } = await loaders.get(path)!()
  loaded.set(path, component)
  return component
}
