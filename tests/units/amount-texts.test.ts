// The texts of amounts and counts, in whatever form the server sends them.
import { expect, test } from 'vitest'
import { optionalText, toTwoDecimals, yuan, yuanAndCents } from '#domain/amounts'

test('amounts are rounded to the cent, and a missing one gives an empty text', () => {
  const amounts = [1039.999999, '407.50', 0, -12.5, undefined, null, '', '--']
  expect(amounts.map(yuan)).toEqual(['￥1040', '￥407.5', '￥0', '￥-12.5', '', '', '', ''])
  expect([1039.999999, 12.5, undefined].map(yuanAndCents)).toEqual(['￥1040.00', '￥12.50', '￥0.00'])
  expect(toTwoDecimals('12.5')).toBe('12.50')
})

test('a text without its value is empty', () => {
  const nights = [2, 0, undefined, '', Number.NaN].map((count) => optionalText`共${count}晚`)
  expect(nights).toEqual(['共2晚', '共0晚', '', '', ''])
})
