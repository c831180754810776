// The environment in which the client runs, the addresses of its servers, and the debug log.
import type { Phone } from '@/phone'
import { Release } from '@/phone/release'
import { settings } from '@/settings'

const buildLabels: Partial<Record<Release, string>> = {
  [Release.production]: '',
  [Release.acceptance]: 'uat-',
  [Release.test]: 'test-',
}
const prefix = `${'='.repeat(34)} `
const noServers = { api: '', channel: '', platform: '' }

/** Creates the functions of `utils` for the environment. `log` splits texts of more than `longestLine` characters. */
export function createEnvironment({ environment, log: write }: Phone, longestLine: number) {
  const { release, debug } = environment
  const servers = settings.servers[release] ?? noServers
  const files = `${servers.api}/platform-fastdfs/sys/file`
  const pictures = `${files}/getFileStream4Master?groupId=`
  return {
    /** Returns the environment in which the client runs, such as `Release.test`. */
    getRelease: () => release,
    /**
     * Returns the build version with a prefix for the environment: "2.3.0.1" in production, "uat-2.3.0.1" in
     * acceptance, "test-2.3.0.1" in test. Returns undefined in the demo environment.
     */
    getbuildVersion(): string | undefined {
      const label = buildLabels[release]
      return label === undefined ? undefined : label + environment.buildVersion
    },
    /** Returns the address of the API server. */
    getBaseServerUrl: () => servers.api,
    /** Returns the address of the server that has the promotions. */
    getLocalCHNUrl: () => servers.channel,
    /** Returns the address of the server that has the announcements. */
    getLocalPLTUrl: () => servers.platform,
    uploadAddress: () => `${files}/upload`,
    /**
     * Returns the address of a stored picture, "" without a key. Show the picture with the element `Picture`, which
     * sends the session token to the server.
     */
    pictureAddress: (fileKey: string | undefined) => (fileKey ? pictures + encodeURIComponent(fileKey) : ''),
    /** Returns whether this is the edition Morva. The other edition is voyo. */
    isMvApp: () => environment.appName === 'Morva',
    /** Returns the screen's height, scaled so that the screen is 750 wide: 1334 for a screen of 375 × 667. */
    getDeviceHeight: () => (environment.deviceHeight * 750) / environment.deviceWidth,
    /** Writes to the phone's debug log, if debugging is on. Splits long texts into several lines. */
    log(message: unknown) {
      if (!debug) return
      if (typeof message !== 'string') return write(prefix + String(message))
      let rest = message
      while (rest.length > longestLine) {
        write(prefix + rest.slice(0, longestLine))
        rest = rest.slice(longestLine)
      }
      write(prefix + rest)
    },

    // No page calls the functions below.
    /** Despite its name, returns the address from which pictures are loaded, without the picture's key. */
    getUploadUrl: () => pictures,
    /** Despite its name, returns the platform, not its version. */
    osver: () => environment.platform,
    /** Returns whether a mobile number belongs to a demo account. */
    containTrail: (number: string) => settings.demoNumbers.includes(number),
  }
}
