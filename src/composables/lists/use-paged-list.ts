import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { loadErrorOf, noData, useErrorToast, type LoadError } from '@/composables/data/use-error-toast'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type ListFooter, type Paged, type ResponseRecord } from '@/shared'
import { assign } from '@/shared/assign'
import { Footer } from '@/shared/business'
import { RetCode } from '@/shared/codes/ret-code'

interface PagedListOptions<Row> {
  /** asks the server for one page, counted from 1, of `size` rows */
  requestRows: (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>
  /**
   * What the list is sorted and narrowed by, where that can change. Rows that can't be had anew stay for the same
   * question, and go when another one fails.
   */
  filters?: () => unknown
  /** what tells one row from another; rows that moved on meanwhile then don't come twice */
  key: (row: Row) => unknown
  /** how many rows are asked for at a time */
  size?: number
  /** whether the end is told of a list that fits one page, too */
  showEnd?: boolean
  /** hears the length of the whole list with each page that arrives, and when it was asked for */
  onTotal?: (total: number, asked: number) => void
  /** what the user waits for */
  msg?: string
}

interface PagedListState<Row> extends ListFooter {
  rows: Row[]
  /** false when there is nothing to list: the page then says so instead */
  isFilled: boolean
  /** why the last question has brought nothing */
  loadError?: LoadError
  hasMore: boolean
  refreshing: 'show' | 'hide'
}

/** When a question went out, and how many rows were settled by then. */
interface Since {
  asked: number
  settled: number
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>

/** Tells rows apart by their key. One without a key is known by its place. */
function createKeys<Row>(key: (row: Row) => unknown, size: number) {
  const places = new Map<Row, string>()
  const keyOf = (row: Row) => key(row) || places.get(row)
  return {
    keyOf,
    /** What has come as this page and those behind it. */
    byKey(rows: Row[], page: number): Map<unknown, Row> {
      const first = page > 1 ? (page - 1) * size : 0
      for (const [at, row] of rows.entries()) if (!key(row)) places.set(row, `at ${first + at}`)
      return new Map(rows.map((row) => [keyOf(row), row]))
    },
    forget: () => places.clear(),
  }
}

/** Several pages as one answer, which is missing where one of them is. */
function joined<Row>(answers: ResponseRecord<Paged<Row>>[]): ResponseRecord<Paged<Row>> {
  const told = answers.findLast(({ data }) => data)
  const items = answers.flatMap(({ data }) => data?.items ?? [])
  return answers.find(loadErrorOf) ?? (told?.data ? { ...told, data: { ...told.data, items } } : answers[0]!)
}

/** A list that arrives page by page: refreshed by a pull, continued at its end. `paged-list` draws it. */
export function usePagedList<Row>(options: PagedListOptions<Row>) {
  const { requestRows, filters = () => '', size = 10, showEnd, onTotal, msg } = options
  const { environment } = usePhone()
  const { business } = useShared()
  const showError = useErrorToast()
  const busy = useBusy({ mayLeave: true })

  const state = shallowReactive<PagedListState<Row>>({
    rows: [],
    isFilled: true,
    hasMore: false,
    refreshing: 'hide',
    loadText: '加载更多',
    loading_display: 'hide',
    loading_refresh_display: 'hide',
  })
  const { keyOf, byKey, forget } = createKeys(options.key, size)
  const removed = new Set<unknown>()
  let total = 0
  let page = 1
  /** how many rows a page really has: some servers give fewer than they are asked for */
  let step = size
  let isShortened = false
  const pages = () => Math.floor(total / step) + 1
  const hasMore = () => state.rows.length < total && (page < pages() || isShortened)

  // Only the latest question counts: what still arrives for an older one is dropped.
  let open: object | undefined
  /** the question, if any, for rows that fill the place of removed ones: the user doesn't notice it */
  let unseen: object | undefined
  const isMovingUp = () => !!open && open === unseen
  let latest = Promise.resolve(false)
  let searches = 0
  /** what the rows on the screen answer */
  let shownQuery = ''

  /** Answers whether the list has come; when a newer question has overtaken this one, that one tells. */
  function whenAnswered(
    answer: Promise<ResponseRecord<Paged<Row>>>,
    isQuiet: boolean | undefined,
    hear: (answer: ResponseRecord<Paged<Row>>) => void,
  ): Promise<boolean> {
    const own = (open = {})
    async function wait(): Promise<boolean> {
      const heard = await (isQuiet ? answer : busy(answer, msg))
      if (own !== open) return latest
      open = undefined
      hear(heard)
      return !loadErrorOf(heard)
    }
    return (latest = wait())
  }

  const askPages = async (first: number, last: number) =>
    joined(
      await Promise.all(Array.from({ length: last - first + 1 }, (_, at) => requestRows(first + at, size))),
    )

  function show(rows: Row[]): void {
    state.rows = rows
    state.hasMore = hasMore()
    state.isFilled = rows.length > 0 || state.hasMore
  }

  /** Empties the list for the answer to another question. */
  function begin(wanted: string): void {
    shownQuery = wanted
    forget()
    total = 0
    page = 1
    assign(state, { rows: [], hasMore: false, isFilled: true, loadError: undefined })
  }

  /** Adds what has come with the pages from `first` to `last`. */
  function take({ totalCount, items }: Paged<Row>, first: number, last: number, since: Since): void {
    // A page that is asked for again takes its own place; a row that has moved on meanwhile doesn't come twice, and one
    // that was settled meanwhile doesn't come back.
    const came = byKey(items ?? [], first)
    const earlier = state.rows.filter((row) => !came.has(keyOf(row)))
    total = Number(totalCount) || 0
    if (last === 1) step = items?.length && items.length < total ? Math.min(items.length, size) : size
    for (const row of removed) if (came.delete(row)) total -= 1
    isShortened = removed.size > since.settled
    page = Math.min(last, pages())
    state.loadError = undefined
    show([...earlier, ...came.values()])
    onTotal?.(total, since.asked)
    moveUp()
  }
  const now = (): Since => ({ asked: performance.now(), settled: removed.size })

  /** Asks for the list from its beginning to this page. */
  function read(last: number, { isQuiet, isRenewal }: { isQuiet?: boolean; isRenewal?: boolean } = {}) {
    removed.clear()
    const since = now()
    const wanted = JSON.stringify([searches, filters()])
    return whenAnswered(askPages(1, last), isQuiet, (answer) => {
      state.refreshing = 'hide'
      const lack = loadErrorOf(answer)
      if (lack && wanted === shownQuery && state.rows.length) {
        // Whoever has pulled or searched is told; a list that renews itself fails in silence.
        if (!isRenewal && !answer.retCode) showError(answer)
        return
      }
      begin(wanted)
      state.loadError = lack
      if (!lack) take(answer.data ?? { totalCount: 0 }, 1, last, since)
      // Where nothing was found the server may say why.
      if (answer.retCode === RetCode.notFound && answer.retMsg) state.loadError = noData(answer.retMsg)
    })
  }

  /** Asks for pages besides those that are there. */
  function add(first: number, last: number, isQuiet = false): Promise<boolean> {
    const since = now()
    // While it is asked for, nobody is offered another try: his tap would do nothing.
    state.loadError = undefined
    return whenAnswered(askPages(first, last), isQuiet, (answer) => {
      const lack = loadErrorOf(answer)
      if (lack) return void (state.loadError = lack.canRetry ? lack : undefined)
      const { items, totalCount = 0 } = answer.data ?? {}
      // Whatever else the server counts: a page without rows is the end, unless more were to come by its number.
      const isEnd = !items?.length && last > totalCount / size
      take({ items, totalCount: isEnd ? state.rows.length : totalCount }, first, last, since)
    })
  }

  /** What comes after the rows that are shown takes the place of those that were settled, be it more than a page. */
  const fill = (isQuiet?: boolean) =>
    add(Math.min(page, Math.floor(state.rows.length / step) + 1), page, isQuiet)

  function moveUp(): void {
    if (!isShortened || !state.hasMore || open) return
    void fill(true)
    unseen = open
  }

  return {
    state,
    key: keyOf,
    /** Brings what is there anew and in its place, as when the user comes back to the list. Answers whether it came. */
    reload: () => read(page, { isRenewal: true }),
    /** Replaces the rows by the first page. */
    load: () => read(1),
    /** The same for a search, during which the page stays in use. */
    async search(): Promise<void> {
      searches++
      await read(1, { isQuiet: true })
    },
    /** The same for a pull, whose header stays open until the answer. */
    refresh() {
      assign(state, { refreshing: 'show', loadText: '加载更多' })
      return read(1)
    },
    async loadMore(): Promise<void> {
      // Its user doesn't know that rows are moving up: he gets what he asks for after them.
      while (isMovingUp()) await latest
      if (open) return
      if (hasMore()) {
        business.initLoading(state, Footer.more)
        // What should have moved up didn't come: it must, before a page after it is asked for.
        if (isShortened) await fill()
        if (page < pages() && !isShortened && !open) await add(page + 1, page + 1)
      } else if (pages() > 1 || showEnd) business.initLoading(state, Footer.end)
      else if (environment.platform !== 'iOS') business.initLoading(state, Footer.hidden)
    },
    /** Takes rows away that are settled. */
    remove(...gone: unknown[]) {
      for (const row of gone) removed.add(row)
      const left = state.rows.filter((row) => !gone.includes(keyOf(row)))
      // An answer that no longer had them hasn't counted them either: it tells of fewer rows than are shown.
      total = Math.max(total, state.rows.length) - (state.rows.length - left.length)
      isShortened = true
      show(left)
      moveUp()
    },
  }
}
