// What the sample server is started with: it works as it stands, or the start ends with a sentence.
import { expect, test } from 'vitest'
import { readAddress, readSettings } from '../../server/settings'

test.each([
  [{ SAMPLE_PAY_PASSWORD: 'secret12' }, 'SAMPLE_PAY_PASSWORD must have 6 characters.'],
  [{ SAMPLE_DELAY: 'abc' }, 'SAMPLE_DELAY must be a number from 0 on, not "abc".'],
  [{ SAMPLE_DELAY: '-1' }, 'SAMPLE_DELAY must be a number from 0 on, not "-1".'],
  [{ SAMPLE_UPDATE: '7' }, 'SAMPLE_UPDATE must be one of 0, 1, 2, not "7".'],
  [{ SAMPLE_NOTICE: 'yes' }, 'SAMPLE_NOTICE must be one of 0, 1, not "yes".'],
  [{ SAMPLE_SAFE_CODE: 'A', VITE_SAFE_CODE: 'B' }, 'SAMPLE_SAFE_CODE and VITE_SAFE_CODE must be the same'],
  [{ PORT: ' ' }, 'PORT must be a number up to 65535, not " ".'],
  [{ PORT: '65536' }, 'PORT must be a number up to 65535, not "65536".'],
])('%o', (env, sentence) => {
  expect(() => [readSettings(env), readAddress(env)]).toThrow(sentence)
})

test('what is set is taken, and an empty text counts as not set', () => {
  const set = { SAMPLE_DELAY: '0.5', SAMPLE_UPDATE: '2', SAMPLE_NOTICE: '1', VITE_SAFE_CODE: 'B', PORT: '' }
  expect(readSettings(set)).toMatchObject({ delay: 0.5, update: 2, notice: true, safeCode: 'B' })
  expect(readAddress(set)).toEqual({ port: undefined, host: undefined })
})
