// The settings of the sample server: a wrong one stops the start with a message.
import { expect, test, vi } from 'vitest'
import { readAddress, readServers, readSettings } from '../../server/settings'

test.each([
  [{ SAMPLE_PAY_PASSWORD: 'secret12' }, 'SAMPLE_PAY_PASSWORD must have 6 characters.'],
  [{ SAMPLE_DELAY: 'abc' }, 'SAMPLE_DELAY must be a number from 0 on, not "abc".'],
  [{ SAMPLE_DELAY: '-1' }, 'SAMPLE_DELAY must be a number from 0 on, not "-1".'],
  [{ SAMPLE_UPDATE: '7' }, 'SAMPLE_UPDATE must be one of 0, 1, 2, not "7".'],
  [{ SAMPLE_NOTICE: 'yes' }, 'SAMPLE_NOTICE must be one of 0, 1, not "yes".'],
  [{ SAMPLE_SAFE_CODE: 'A', VITE_SAFE_CODE: 'B' }, 'SAMPLE_SAFE_CODE and VITE_SAFE_CODE must be the same'],
  [{ PORT: ' ' }, 'PORT must be a number up to 65535, not " ".'],
  [{ PORT: '65536' }, 'PORT must be a number up to 65535, not "65536".'],
  [{ VITE_API_TEST: 'htp://api' }, 'VITE_API_TEST must be the address of a server, not "htp://api".'],
  [{ VITE_CHANNEL_DEMO: '//api' }, 'VITE_CHANNEL_DEMO must be the address of a server, not "//api".'],
])('%o', (env, message) => {
  expect(() => [readSettings(env), readAddress(env), readServers(env)]).toThrow(message)
})

test('settings are read, and an empty text counts as not set', () => {
  const env = { SAMPLE_DELAY: '0.5', SAMPLE_UPDATE: '2', SAMPLE_NOTICE: '1', VITE_SAFE_CODE: 'B', PORT: '' }
  expect(readSettings(env)).toMatchObject({ delay: 0.5, update: 2, notice: true, safeCode: 'B' })
  expect(readAddress(env)).toEqual({ port: undefined, host: undefined })
})

test.each([
  ['api.example:8443', 'https://api.example:8443', ['https://api.example:8443']],
  ['HTTP://api.example/gate/', 'HTTP://api.example/gate', ['http://api.example']],
  ['/gate', 'https://client.example/gate', []],
  ['', 'https://client.example', []],
])('a client that is built for the server "%s" may send it requests', async (setting, address, allowed) => {
  vi.stubGlobal('location', { origin: 'https://client.example' })
  vi.stubEnv('VITE_API_PRODUCTION', setting)
  vi.resetModules()
  const { settings } = await import('../../src/settings')
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  expect(settings.servers['0'].api).toBe(address)
  expect(readServers({ VITE_API_PRODUCTION: setting })).toEqual(allowed)
})
