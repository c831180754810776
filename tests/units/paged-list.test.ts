// Lists that load page by page, while rows are deleted and responses are late.
import { expect, test, vi } from 'vitest'
import type { Paged, ResponseRecord } from '#domain/records/response'
import { usePagedList } from '../../src/composables/lists/use-paged-list'

vi.mock('@/phone', async () => {
  const { createPhone } = await import('./fake-phone')
  const phone = {
    ...createPhone().open('components/main/unopen'),
    channel: () => ({ listen() {} }),
    markBusy: () => () => {},
    after() {},
    perPage: (create: (phone: object) => unknown) => create(phone),
  }
  return { usePhone: () => phone }
})

const inLaterTurn = () => new Promise((resolve) => setImmediate(resolve))

/**
 * Creates a list with the numbers from 1 to 9, three on a page. `steps` are what can happen to it. The server handles
 * each request at once, but its responses arrive only with the step `respond`, one at a time. The response for an empty
 * page has no data.
 */
async function createList(hasTotal: boolean) {
  let rows = Array.from({ length: 9 }, (_, index) => index + 1)
  let deleted: number | undefined
  let isOnline = true
  const responses: (() => void)[] = []
  const list = usePagedList({
    size: 3,
    key: (row: number) => row,
    requestRows(page, limit) {
      const items = rows.slice((page - 1) * limit, page * limit)
      const data = { items, ...(hasTotal && { totalCount: rows.length }) } as Paged<number>
      return new Promise<ResponseRecord<Paged<number>>>((resolve) =>
        responses.push(() =>
          resolve(isOnline ? { retCode: '200', data: items.length ? data : undefined } : { retCode: '' }),
        ),
      )
    },
  })
  const steps = {
    respond: () => responses.shift()?.(),
    pull: () => void list.loadMore(),
    search: () => void list.search(''),
    reload: () => void list.reload(),
    /** The server deletes the first row on the screen. The list is told only in the step `deleted`. */
    delete() {
      deleted = list.state.rows[0]
      rows = rows.filter((row) => row !== deleted)
    },
    deleted: () => list.remove(deleted),
    withdrawnByOthers: () => void rows.shift(),
    disconnect: () => void (isOnline = false),
    connect: () => void (isOnline = true),
  }
  async function settle() {
    await inLaterTurn()
    while (responses.length) {
      steps.respond()
      await inLaterTurn()
    }
  }
  void list.load()
  await settle()
  return { list, steps, settle, rows: () => rows }
}
type Step = keyof Awaited<ReturnType<typeof createList>>['steps']

test.for<{ name: string; steps: Step[]; hasTotal?: boolean }>([
  {
    name: 'a row is deleted while the rows after an earlier deletion load',
    steps: ['delete', 'deleted', 'pull', 'delete', 'respond', 'deleted'],
  },
  {
    name: 'two rows are deleted while the next page loads',
    steps: ['pull', 'delete', 'deleted', 'delete', 'respond', 'respond', 'deleted'],
  },
  { name: 'others withdraw a row', steps: ['withdrawnByOthers'] },
  {
    name: 'others withdraw so many rows that the next page is empty',
    steps: ['pull', 'respond', 'withdrawnByOthers', 'withdrawnByOthers', 'withdrawnByOthers'],
  },
  {
    name: 'the rows after a deleted one fail to load',
    steps: ['pull', 'respond', 'delete', 'disconnect', 'deleted', 'respond', 'respond', 'connect'],
  },
  {
    name: 'a row is deleted while a complete list reloads, and the connection fails',
    steps: [
      ...(['pull', 'respond', 'pull', 'respond', 'reload', 'delete', 'disconnect', 'deleted'] as const),
      ...Array<Step>(6).fill('respond'),
    ],
  },
  {
    name: 'the next page fails to load',
    steps: ['disconnect', 'pull', 'respond', 'connect', 'withdrawnByOthers'],
  },
  {
    name: 'a row is deleted during a search, and the server sends no total',
    steps: ['search', 'delete', 'deleted'],
    hasTotal: false,
  },
])('no row is missing after $name', async ({ steps: history, hasTotal = true }) => {
  const { list, steps, settle, rows } = await createList(hasTotal)
  for (const step of history) {
    steps[step]()
    await inLaterTurn()
  }
  await settle()
  while (list.state.hasMore) {
    steps.pull()
    await settle()
  }
  // Without a total, a list has only one page.
  expect(list.state.rows).toEqual(hasTotal ? rows() : rows().slice(0, 3))
  expect(list.state.loadError, 'no retry button remains').toBeUndefined()
})

test('a list ends if the server sends its last page again and again, and counts too many rows', async () => {
  const list = usePagedList({
    size: 3,
    key: (row: number) => row,
    requestRows: async (page) => ({
      retCode: '200',
      data: { totalCount: 6, items: page > 1 ? [4, 5] : [1, 2, 3] },
    }),
  })
  await list.load()
  for (let pulls = 0; pulls < 2; pulls++) await list.loadMore()
  expect(list.state).toMatchObject({ rows: [1, 2, 3, 4, 5], hasMore: false })
})
