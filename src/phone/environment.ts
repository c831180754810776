// The properties that a phone's runtime reports, such as the platform, the edition (`appName`), the client's
// environment (`release`) and the size of the screen.
import { simulated } from './sim'
import type { Environment } from './types'

const { platform, release, appName, debug } = simulated

/** The width and height of the phone's screen in CSS pixels, set by `phone.vue`. */
export const screen = { width: 375, height: 812 }

export const environment: Environment = {
  platform,
  release,
  appName,
  appVersion: '2.3.0',
  osVersion: platform === 'iOS' ? '17.4' : '14',
  buildVersion: '2.3.0.1',
  debug,
  get deviceWidth() {
    return Math.round(screen.width * devicePixelRatio)
  },
  get deviceHeight() {
    return Math.round(screen.height * devicePixelRatio)
  },
}

export const isIOS = platform === 'iOS'

/** The beginning of every page address on this platform. */
export const bundleBase = isIOS ? 'file:///Application/travel.app/bundlejs/' : 'file://assets/dist/'

/**
 * Returns a page's path without its parameters, such as "components/main/search". `address` is a path, with or without
 * parameters, or a full address from Android or iOS, such as "file://assets/dist/components/main/search?type=travel".
 * Don't pass the browser's address (`/?page=…`).
 */
export function pagePath(address: string): string {
  const [path = ''] = address.split('?')
  return path.replace(/^file:\/\/assets\/dist\/|^file:\/\/\/.*bundlejs\//, '').replace(/^\.?\//, '')
}

/** Returns a length for styles that are set in code. The screen is 750 units wide, and `--rem` is 100 units. */
export const toRem = (length: number | string): string => `calc(${Number(length) / 100} * var(--rem))`
