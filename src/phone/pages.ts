// Where the code of a page is found. The phone is told at its start which pages there are;
// nothing is ever loaded from an address.
import type { Component } from 'vue'
import { fetchElements } from './elements'
import { fetchNow } from './load-order'
import type { SamplePage } from './types'

export type Pages = Record<string, () => Promise<{ default: Component }>>
export type Samples = () => Promise<Record<string, SamplePage>>

const loaders = new Map<string, Pages[string]>()
const loaded = new Map<string, Component>()

let samples: Samples = async () => ({})

/** `first` is the page that has come with the phone's own code, and does without most of the elements. */
export function installPages(pages: Pages, first: Record<string, Component> = {}, given = samples): void {
  for (const [path, component] of Object.entries(first)) loaded.set(path, component)
  for (const [path, load] of Object.entries(pages)) loaders.set(path, load)
  samples = given
}

/** Every page with something to show, by its path. Fetched for whoever tries them out, and for nobody else. */
export const samplePages: Samples = () => samples()

export const hasPage = (path: string): boolean => loaded.has(path) || loaders.has(path)
export const pagePaths = (): string[] => [...loaders.keys()]

/** A page that has been fetched already, which then opens within the same frame. */
export const readyPage = (path: string): Component | undefined => loaded.get(path)

/** To be asked for a page that there is. */
export async function prefetchPage(path: string): Promise<Component> {
  const [{ default: component }] = await Promise.all([loaders.get(path)!(), fetchElements()])
  loaded.set(path, component)
  return component
}

/** The same for a page that is being opened. */
export const fetchPage = (path: string): Promise<Component> => fetchNow(() => prefetchPage(path))
