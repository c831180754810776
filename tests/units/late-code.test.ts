// Code that is fetched while the user reads, and what he has asked for meanwhile.
import { expect, test } from 'vitest'
import { fetchNow } from '../../src/phone/load-order'

test.for([
  ['a request sent ahead that was lost takes nobody along', 1, 'the page'],
  ['a line that stays dead is told', 2, 'lost'],
] as const)('%s', async ([, losses, outcome]) => {
  let asked = 0
  const load = () => (asked++ < losses ? Promise.reject(new Error('lost')) : Promise.resolve('the page'))
  expect(await fetchNow(load).catch(({ message }: Error) => message)).toBe(outcome)
  expect(asked).toBe(2)
})
