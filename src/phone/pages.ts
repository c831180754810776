// The pages that exist, by path, such as "components/main/search". `startPhone` sets them.
import { defineAsyncComponent, type Component } from 'vue'
import type { SamplePage } from './types'
import UnknownPage from './unknown-page.vue'

export type Pages = Record<string, () => Promise<{ default: Component }>>
export type Samples = () => Promise<Record<string, SamplePage>>

const components = new Map<string, Component>()

/** Sets which pages exist. Call it before the first page opens. `Setup` explains the parameters. */
export function installPages(pages: Pages, first: Record<string, Component> = {}): void {
  for (const [path, loader] of Object.entries(pages)) {
    // If the code comes after the time limit, the page replaces the notice.
    components.set(path, defineAsyncComponent({ loader, errorComponent: UnknownPage, timeout: 15_000 }))
  }
  for (const [path, component] of Object.entries(first)) components.set(path, component)
}

export const hasPage = (path: string): boolean => components.has(path)
export const pagePaths = (): string[] => [...components.keys()]

/** Returns the component that shows a page. If there is no such page, it shows a notice. */
export const pageComponent = (path: string): Component => components.get(path) ?? UnknownPage
