// Which environment the client runs in, where its servers are, and the debug log.
import type { Phone } from '@/phone'
import { Release } from '@/phone/release'
import { settings, type Servers } from '@/settings'

const buildLabels: Partial<Record<Release, string>> = {
  [Release.production]: '',
  [Release.acceptance]: 'uat-',
  [Release.test]: 'test-',
}
const prefix = `${'='.repeat(34)} `
const nowhere: Servers = { api: '', channel: '', platform: '' }

export function createEnvironment({ environment, log: write }: Phone, longestLine: number) {
  const { release, debug } = environment
  const servers = settings.servers[release] ?? nowhere
  const files = `${servers.api}/platform-fastdfs/sys/file`
  const pictures = `${files}/getFileStream4Master?groupId=`
  return {
    getRelease: () => release,
    getbuildVersion(): string | undefined {
      const label = buildLabels[release]
      return label === undefined ? undefined : label + environment.buildVersion
    },
    getBaseServerUrl: () => servers.api,
    getLocalCHNUrl: () => servers.channel,
    getLocalPLTUrl: () => servers.platform,
    uploadAddress: () => `${files}/upload`,
    /** Where a stored picture is shown from; the session's token travels in a header, never in here. */
    pictureAddress: (fileKey: string | undefined) => (fileKey ? pictures + encodeURIComponent(fileKey) : ''),
    /** Whether this is the first of the two editions. */
    isMvApp: () => environment.appName === 'Morva',
    getDeviceHeight: () => (environment.deviceHeight * 750) / environment.deviceWidth,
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
    /** The file's identifier goes behind it; see `pictureAddress`. */
    getUploadUrl: () => pictures,
    osver: () => environment.platform,
    containTrail: (number: string) => settings.demoNumbers.includes(number),
  }
}
