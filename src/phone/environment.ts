// Platform, edition and release, as a phone's runtime reports them.
import { simulated } from './sim'
import type { Environment } from './types'

const { platform, release, appName, debug } = simulated

/** The frame's width and height in CSS pixels; set by the shell. */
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

/** Where the page addresses of this platform begin. */
export const bundleBase = isIOS ? 'file:///Application/travel.app/bundlejs/' : 'file://assets/dist/'

/** The path of a page, from its address in either platform's form or from a bare path. */
export function pagePath(address: string): string {
  const [place = ''] = address.split('?')
  return place.replace(/^file:\/\/assets\/dist\/|^file:\/\/\/.*bundlejs\//, '').replace(/^\.?\//, '')
}

/** A length of a screen 750 units wide, for styles made in code. */
export const toRem = (length: number | string): string => `${Number(length) / 100}rem`
