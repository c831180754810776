// Opens the lists of approvals, orders and applications. In this client, they are ordinary pages.
import { navigatorOf } from '../navigator'
import type { PageInstance } from '../page'
import { pageConfig } from '../page-config'
import type { AppLists } from '../types'

/** The index of a tab, from its name in page addresses: 1 for `tab1`. */
type TabIndex<Tab> = Tab extends `tab${infer Index extends number}` ? Index : never

export interface OpenNativePageModule {
  /** Opens a list. `selected` is the index of the tab that is shown first, 0 by default. */
  openNativePage<Name extends keyof AppLists>(
    name: Name,
    options?: Omit<AppLists[Name], 'selected'> & { selected?: TabIndex<AppLists[Name]['selected']> },
  ): void
}

/**
 * Creates a page's native module `openNativePageModule`. Its function `openNativePage` opens one of the app's lists:
 * approvals (`approval`), orders (`orderList`) or applications (`applyList`). For example,
 * `openNativePage('orderList', { selected: 1 })` opens the orders at the second tab. Without `selected`, the first tab
 * is shown. All other options become parameters of the list's page.
 */
export const createOpenNativePageModule = (page: PageInstance): OpenNativePageModule => ({
  openNativePage(name, options) {
    const params = { ...options, selected: `tab${options?.selected ?? 0}` } as AppLists[typeof name]
    navigatorOf(page).push({ address: pageConfig.lists[name](params) })
  },
})
