// The app's own lists, which stand as pages like any other.
import { navigatorOf } from '../navigator'
import type { PageInstance } from '../page'
import { pageConfig } from '../page-config'
import type { AppLists } from '../types'

/** The place that a page's address tells as `tab0`, `tab1` and so on. */
type PlaceOf<Tab> = Tab extends `tab${infer Place extends number}` ? Place : never

export interface OpenNativePageModule {
  /** `selected` is the place of the tab that the list begins with. */
  openNativePage<Name extends keyof AppLists>(
    name: Name,
    options?: Omit<AppLists[Name], 'selected'> & { selected?: PlaceOf<AppLists[Name]['selected']> },
  ): void
}

export const createOpenNativePageModule = (page: PageInstance): OpenNativePageModule => ({
  openNativePage(name, options) {
    const given = { ...options, selected: `tab${options?.selected ?? 0}` } as AppLists[typeof name]
    navigatorOf(page).push({ address: pageConfig.lists[name](given) })
  },
})
