// Starts the emulated phone with the client's pages. The path of a `.vue` file is the address of its page.
import type { Component } from 'vue'
import { storageVersion } from '@/between-pages'
import SignIn from './login-mv.vue'
import { pageConfig } from './page-config'
import { startPhone } from './phone'
import { pictureSource } from './pictures'
import { settings } from './settings'

// Import only the sign-in page here, because it is needed at once. The code of all other pages is in two files, which are
// loaded while the user signs in: see `scripts/code-groups.ts`.
const files = import.meta.glob<{ default: Component }>([
  './*.vue',
  './components/**/*.vue',
  '!./login-mv.vue',
])

startPhone({
  ...pageConfig,
  first: { 'login-mv': SignIn },
  pages: Object.fromEntries(
    Object.entries(files).map(([file, load]) => [file.replace(/^\.\/|\.vue$/g, ''), load]),
  ),
  // Home first: the user sees it next.
  preload: () =>
    import('./components/main/main-mv.vue').then(() => import('./components/travel/travel-apply.vue')),
  samples: () => import('./components/pages').then(({ pages }) => pages),
  picture: pictureSource,
  servers: settings.servers,
  storageVersion,
})
