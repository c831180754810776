// Starts the phone and tells it where its pages are: the path of a file is the address of its page.
import type { Component } from 'vue'
import SignIn from './login-mv.vue'
import { startPhone } from './phone'
import { pictureSource } from './pictures'
import { settings } from './settings'
import { records } from './shared/tables'

// The sign-in page is wanted at once and comes with this script. Nothing else may: every other page is fetched
// while the phone is idle, or when it is opened.
const files = import.meta.glob<{ default: Component }>([
  './*.vue',
  './components/**/*.vue',
  '!./login-mv.vue',
])

startPhone({
  pages: {
    'login-mv': async () => ({ default: SignIn }),
    ...Object.fromEntries(
      Object.entries(files).map(([file, load]) => [file.replace(/^\.\/|\.vue$/g, ''), load]),
    ),
  },
  samples: () => import('./components/pages').then(({ pages }) => pages),
  picture: pictureSource,
  servers: settings.servers,
  taxi: Object.values(settings.taxi).every(Boolean) ? settings.taxi.address : undefined,
  records,
})
