// Starts the phone and tells it where its pages are: the path of a file is the address of its page.
import type { Component } from 'vue'
import SignIn from './login-mv.vue'
import { pageConfig } from './page-config'
import { startPhone } from './phone'
import { pictureSource } from './pictures'
import { settings } from './settings'
import { storageVersion, type PagePath } from './shared/tables'

// The sign-in page is wanted at once and comes with this script. Nothing else may: every other page comes with its
// area, while the user types or when he opens it.
const files = import.meta.glob<{ default: Component }>([
  './*.vue',
  './components/**/*.vue',
  '!./login-mv.vue',
])

/** What a user comes to from the sign-in page, one page for each area: the workbench, then what begins there. */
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
