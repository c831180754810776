// Loading code that the user is waiting for.
import { expect, test } from 'vitest'
import { fetchNow } from '../../src/phone/load-order'

test.for([
  ['code whose prefetch has failed is loaded again', 1, 'the page'],
  ['a second failure is reported', 2, 'lost'],
] as const)('%s', async ([, failures, outcome]) => {
  let loads = 0
  const load = () => (loads++ < failures ? Promise.reject(new Error('lost')) : Promise.resolve('the page'))
  expect(await fetchNow(load).catch(({ message }: Error) => message)).toBe(outcome)
  expect(loads).toBe(2)
})
