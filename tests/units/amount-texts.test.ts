// Whatever a server makes of an amount or a count, it is read alike everywhere, or not at all.
import { expect, test } from 'vitest'
import { optionalText, toCents, yuan, yuanAndCents } from '../../src/shared/utils/amounts'

test('amounts are written to the cent, and not at all where they are missing', () => {
  const given = [1039.999999, '407.50', 0, -12.5, undefined, null, '', '--']
  expect(given.map(yuan)).toEqual(['￥1040', '￥407.5', '￥0', '￥-12.5', '', '', '', ''])
  expect([1039.999999, 12.5, undefined].map(yuanAndCents)).toEqual(['￥1040.00', '￥12.50', '￥0.00'])
  expect(toCents('12.5')).toBe('12.50')
})

test('a text goes with what it tells', () => {
  const nights = [2, 0, undefined, '', Number.NaN].map((count) => optionalText`共${count}晚`)
  expect(nights).toEqual(['共2晚', '共0晚', '', '', ''])
})
