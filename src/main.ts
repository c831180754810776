// Starts the emulated phone with the client's pages. The path of a `.vue` file is the address of its page.
import type { Component } from 'vue'
import { storageVersion, type PagePath } from '@/between-pages'
import SignIn from './login-mv.vue'
import { pageConfig } from './page-config'
import { startPhone } from './phone'
import { pictureSource } from './pictures'
import { settings } from './settings'

// Import only the sign-in page in this file, because it is needed at once. The code of the other pages is loaded later,
// while the user signs in or when they open a page.
const files = import.meta.glob<{ default: Component }>([
  './*.vue',
  './components/**/*.vue',
  '!./login-mv.vue',
])

/**
 * The pages whose code is loaded first, while the user signs in: home with its tabs, and one page of each folder that
 * the user is likely to open next. The build puts all pages of a folder into one file, so one page is enough.
 */
const next: PagePath[] = [
  'components/main/main-mv',
  'components/main/business',
  'components/main/manager',
  'components/personal/main',
  'components/travel/travel-apply',
  'components/expense/normal',
  'components/consume/consume-list',
  'components/approval/approval-main',
  'components/order/fly-order',
  'components/hotel/hotel-index',
  'components/bill/bill-main',
  'components/meal/main',
]

startPhone({
  first: { 'login-mv': SignIn },
  pages: Object.fromEntries(
    Object.entries(files).map(([file, load]) => [file.replace(/^\.\/|\.vue$/g, ''), load]),
  ),
  next,
  pageConfig,
  samples: () => import('./components/pages').then(({ pages }) => pages),
  picture: pictureSource,
  servers: settings.servers,
  taxi: Object.values(settings.taxi).every(Boolean) ? settings.taxi.address : undefined,
  storageVersion,
})
