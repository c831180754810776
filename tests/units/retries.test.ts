// Data that is loaded again until the phone is online.
import { expect, test, vi } from 'vitest'
import { useStartupData } from '../../src/components/main/use-startup-data'
import { useSecondaryData } from '../../src/composables/data/use-secondary-data'
import { useShared } from '../../src/shared'

const timers: { pause: number; run: () => void }[] = []

vi.mock('@/phone', async () => {
  const { createPhone } = await import('./fake-phone')
  const phone = {
    ...createPhone().open('components/main/business'),
    http: async () => ({ status: 0, ok: false, body: '' }),
    channel: () => ({ post() {}, listen() {} }),
    after: (pause: number, run: () => void) => timers.push({ pause, run }),
    stop() {},
    perPage: (create: (phone: object) => unknown) => create(phone),
  }
  return { usePhone: () => phone }
})

test.for([
  ['the user’s data and the code tables', 2, () => useStartupData('workbench')],
  [
    'secondary data',
    1,
    () =>
      useSecondaryData(
        () => 'PEK',
        () => useShared().api.requestSilently('userGet'),
      ),
  ],
] as const)('after 20 minutes offline, %s are requested at least every minute', async ([, count, load]) => {
  timers.length = 0
  load()
  for (let waited = 0; waited < 20 * 60_000;) {
    await vi.waitUntil(() => timers.length === count, { interval: 1 })
    waited += timers[0]!.pause
    for (const { run } of timers.splice(0)) run()
  }
  await vi.waitUntil(() => timers.length === count, { interval: 1 })
  for (const { pause } of timers) expect(pause).toBeLessThanOrEqual(60_000)
})
