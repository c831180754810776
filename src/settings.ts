// Everything that differs from one deployment to another. Each value is read from an environment variable
// when the client is built; without any, the client talks to the server that it was served from.
import { Release } from './phone/release'

const given = import.meta.env as Record<string, string | undefined>
const text = (name: string, otherwise = ''): string => given[`VITE_${name}`] || otherwise

export interface Servers {
  /** answers every business operation and keeps uploaded files */
  api: string
  /** serves the promotion pages */
  channel: string
  /** serves the announcement pages */
  platform: string
}

const here = globalThis.location?.origin ?? ''

/** An address without a scheme is reached by https; a path lies where the client comes from. */
function address(text: string): string {
  if (!text || /^https?:/i.test(text)) return text
  return text.startsWith('/') ? here + text : `https://${text}`
}

const server = (name: string, otherwise = here): string =>
  address(text(name).replace(/\/+$/, '')) || otherwise

const serversOf = (environment: string): Servers => ({
  api: server(`API_${environment}`),
  channel: server(`CHANNEL_${environment}`),
  platform: server(`PLATFORM_${environment}`),
})

export const settings = {
  /** by the release that the phone reports */
  servers: {
    [Release.production]: serversOf('PRODUCTION'),
    [Release.acceptance]: serversOf('ACCEPTANCE'),
    [Release.test]: serversOf('TEST'),
    [Release.demo]: serversOf('DEMO'),
  } satisfies Record<Release, Servers>,
  /** fills the password field of the test environment for whoever has signed in before */
  testPassword: text('TEST_PASSWORD'),
  /** mobile numbers of the demo accounts, which no page asks for */
  demoNumbers: text('DEMO_NUMBERS').split(',').filter(Boolean),
  /** goes with every decision on a flight; the server must know the same one, as the sample server does */
  safeCode: text('SAFE_CODE', given.SAMPLE_SAFE_CODE || 'SAMPLE01'),
  /** the number that the hotel order pages offer */
  hotline: text('HOTLINE', '400-000-0000'),
  /** the number for questions about refunds of tickets */
  refundLine: text('REFUND_LINE', '400-000-0000'),
  /** where a newer version is found: the iOS store, and the page of each edition for Android */
  downloads: {
    store: address(text('DOWNLOAD_IOS')),
    morva: address(text('DOWNLOAD_MORVA')),
    voyo: address(text('DOWNLOAD_VOYO')),
  },
  /** the taxi provider's web app */
  taxi: {
    address: server('TAXI_ADDRESS', ''),
    ticket: text('TAXI_TICKET'),
    clientId: text('TAXI_CLIENT'),
  },
}
