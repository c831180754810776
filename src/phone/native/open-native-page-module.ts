import { navigatorOf } from '../navigator'
import type { PageInstance } from '../page'
import { setup } from '../setup'
import type { AppLists } from '../types'

/** The number in a tab's name: 1 for `tab1`. */
type TabIndex<Tab> = Tab extends `tab${infer Index extends number}` ? Index : never

export interface OpenNativePageModule {
  /**
   * Opens the list of approvals (`approval`), orders (`orderList`) or applications (`applyList`). Despite the
   * function's name, these lists are ordinary pages. The option `selected` is the index of the tab that is shown first,
   * by default 0. All other options become parameters of the list's page.
   */
  openNativePage<Name extends keyof AppLists>(
    name: Name,
    options?: Omit<AppLists[Name], 'selected'> & { selected?: TabIndex<AppLists[Name]['selected']> },
  ): void
}

export const createOpenNativePageModule = (page: PageInstance): OpenNativePageModule => ({
  openNativePage(name, options) {
    const params = { ...options, selected: `tab${options?.selected ?? 0}` } as AppLists[typeof name]
    navigatorOf(page).push({ address: setup.lists[name](params) })
  },
})
