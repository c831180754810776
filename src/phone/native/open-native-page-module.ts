// The app's own lists, which stand as pages like any other.
import type { PageInstance } from '../page'

export interface OpenNativePageModule {
  /** Options without a value are left out of the page's address. */
  openNativePage(name: 'approval' | 'orderList' | 'applyList', options?: Record<string, unknown>): void
}

const paths = {
  approval: 'components/approval/approval-main',
  orderList: 'components/personal/order/order-main',
  applyList: 'components/main/search',
}

export const createOpenNativePageModule = (page: PageInstance): OpenNativePageModule => ({
  openNativePage(name, { selected = 0, ...others } = {}) {
    const query = Object.entries({ selected: `tab${selected}`, ...others })
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([key, value]) => `${key}=${encodeURIComponent(String(value))}`)
      .join('&')
    page.phone.navigator.push({ address: `${paths[name]}?${query}` })
  },
})
