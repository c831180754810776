// Everything that differs from one deployment to another. Each value is read from an environment variable when the
// client is built. Without these variables, the client sends its requests to the server that it was loaded from.
import { Release } from './phone/release'

const variables = import.meta.env as Record<string, string | undefined>
const text = (name: string, otherwise = ''): string => variables[`VITE_${name}`] || otherwise

const clientOrigin = globalThis.location?.origin ?? ''

/** Completes an address: "example.com" gets `https://`, and the path "/api" gets the client's own origin. */
function address(text: string): string {
  if (!text || /^https?:/i.test(text)) return text
  return text.startsWith('/') ? clientOrigin + text : `https://${text}`
}

const server = (name: string, otherwise = clientOrigin): string =>
  address(text(name).replace(/\/+$/, '')) || otherwise

const serversOf = (environment: string) => ({
  /** the address of the API server, which also stores uploaded files */
  api: server(`API_${environment}`),
  /** the address of the server that has the promotions */
  channel: server(`CHANNEL_${environment}`),
  /** the address of the server that has the announcements */
  platform: server(`PLATFORM_${environment}`),
})

export const settings = {
  /** the company's servers in each environment */
  servers: {
    [Release.production]: serversOf('PRODUCTION'),
    [Release.acceptance]: serversOf('ACCEPTANCE'),
    [Release.test]: serversOf('TEST'),
    [Release.demo]: serversOf('DEMO'),
  } satisfies Record<Release, object>,
  /**
   * In the test environment, the sign-in pages fill in this password. The page `login-mv` does so only if somebody has
   * signed in on this phone before.
   */
  testPassword: text('TEST_PASSWORD'),
  /** mobile numbers of the demo accounts; no page uses them */
  demoNumbers: text('DEMO_NUMBERS').split(',').filter(Boolean),
  /** The client sends this code with each decision on a flight. The server must have the same code. */
  safeCode: text('SAFE_CODE', variables.SAMPLE_SAFE_CODE || 'SAMPLE01'),
  /** the phone number of the customer service */
  hotline: text('HOTLINE', '400-000-0000'),
  /** the phone number for questions about refunds of tickets */
  refundLine: text('REFUND_LINE', '400-000-0000'),
  /** download pages for updates: the iOS store, and a page for each Android edition */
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
