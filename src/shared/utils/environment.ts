// The environment in which the client runs, the addresses of its servers, and the debug log.
import type { Phone } from '@/phone'
import { Release } from '@/phone/release'
import { settings, type Servers } from '@/settings'

const buildLabels: Partial<Record<Release, string>> = {
  [Release.production]: '',
  [Release.acceptance]: 'uat-',
  [Release.test]: 'test-',
}
const prefix = `${'='.repeat(34)} `
const noServers: Servers = { api: '', channel: '', platform: '' }

/** Returns the functions of `utils` for the environment, the servers' addresses and the debug log. */
export function createEnvironment({ environment, log: write }: Phone, longestLine: number) {
  const { release, debug } = environment
  const servers = settings.servers[release] ?? noServers
  const files = `${servers.api}/platform-fastdfs/sys/file`
  const pictures = `${files}/getFileStream4Master?groupId=`
  return {
    getRelease: () => release,
    /** Returns the build version with the environment's label, such as "uat-7"; undefined in the demo environment. */
    getbuildVersion(): string | undefined {
      const label = buildLabels[release]
      return label === undefined ? undefined : label + environment.buildVersion
    },
    getBaseServerUrl: () => servers.api,
    getLocalCHNUrl: () => servers.channel,
    getLocalPLTUrl: () => servers.platform,
    uploadAddress: () => `${files}/upload`,
    /** Returns the address of a stored picture, "" without a key. It never contains the session token. */
    pictureAddress: (fileKey: string | undefined) => (fileKey ? pictures + encodeURIComponent(fileKey) : ''),
    /** Returns whether the client runs as the first of its two editions, Morva. */
    isMvApp: () => environment.appName === 'Morva',
    /** Returns the screen's height, in units of a screen 750 wide. */
    getDeviceHeight: () => (environment.deviceHeight * 750) / environment.deviceWidth,
    /** Writes to the phone's debug log, long texts in several lines. Does nothing unless debugging is on. */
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

    // No page calls these.
    /** Returns the address of stored pictures, without the file's key. Use `pictureAddress` instead. */
    getUploadUrl: () => pictures,
    osver: () => environment.platform,
    containTrail: (number: string) => settings.demoNumbers.includes(number),
  }
}
