import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { loadErrorOf, noData, useErrorToast, type LoadError } from '@/composables/data/use-error-toast'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type ListFooter, type Paged, type ResponseRecord } from '@/shared'
import { assign } from '@/shared/assign'
import { Footer } from '@/shared/business'
import { RetCode } from '@/shared/codes/ret-code'

interface PagedListOptions<Row> {
  /** requests one page, counted from 1 */
  requestRows: (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>
  /**
   * returns the current filters and sorting, if the user can change them. If loading fails after a change, the rows on
   * the screen are removed, because they don't match the new filters. Without a change they stay.
   */
  filters?: () => unknown
  /**
   * returns the id of a row. If a row moves to another page of the list while the user scrolls, the list recognises it
   * by its id and shows it only once.
   */
  key: (row: Row) => unknown
  /** rows per request, 10 by default */
  size?: number
  /** whether 无更多数据 appears at the end of the list even if the list fits on one page */
  showEnd?: boolean
  /**
   * runs after each successful response, with the number of rows in the whole list and the time of the request
   * (`performance.now()`)
   */
  onTotal?: (total: number, requestedAt: number) => void
  /** the message shown while the list loads, 正在努力加载中，请稍候 by default */
  msg?: string
}

interface PagedListState<Row> extends ListFooter {
  rows: Row[]
  /** false if the list has loaded and is empty. The page then shows a text in place of the list. */
  isFilled: boolean
  /** why the latest request has failed, or the server's explanation for an empty list */
  loadError?: LoadError
  hasMore: boolean
  refreshing: 'show' | 'hide'
}

/** When a request was sent, and how many rows had been removed by then. */
interface RequestStart {
  requestedAt: number
  removedCount: number
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>

/** Returns functions that identify rows by their key, or by their index in the list if they have no key. */
function createKeys<Row>(key: (row: Row) => unknown, size: number) {
  const indexKeys = new Map<Row, string>()
  const keyOf = (row: Row) => key(row) || indexKeys.get(row)
  return {
    keyOf,
    /**
     * Returns a map of `rows` by their keys. A row without a key gets one that is made from its index in the whole
     * list, such as "at 12". `page` is the page on which `rows` begin.
     */
    byKey(rows: Row[], page: number): Map<unknown, Row> {
      const first = page > 1 ? (page - 1) * size : 0
      for (const [index, row] of rows.entries()) if (!key(row)) indexKeys.set(row, `at ${first + index}`)
      return new Map(rows.map((row) => [keyOf(row), row]))
    },
    forget: () => indexKeys.clear(),
  }
}

/** Joins the responses for several pages into one. If a page couldn't be loaded, returns its response. */
function joinPages<Row>(responses: ResponseRecord<Paged<Row>>[]): ResponseRecord<Paged<Row>> {
  const last = responses.findLast(({ data }) => data)
  const items = responses.flatMap(({ data }) => data?.items ?? [])
  return (
    responses.find(loadErrorOf) ?? (last?.data ? { ...last, data: { ...last.data, items } } : responses[0]!)
  )
}

/**
 * Returns a list that loads page by page with `requestRows(page, limit)`; the first page is 1. Pass it to the widget
 * `paged-list`, which loads more rows when the user scrolls to the end, and reloads when they pull the list down.
 * `state.rows` has the rows, `state.loadError` the reason why rows couldn't be loaded.
 *
 * The list is empty until you call one of these functions:
 * - `load` loads the first page, and removes the other rows.
 * - `reload` loads all pages loaded so far again; if there are none, the first page. Call it when the user comes back
 *   to the list.
 * - `search` is like `load`, but doesn't block the page while the user types a keyword. `requestRows` has to send this
 *   keyword.
 *
 * `load` and `reload` resolve to whether they have succeeded. If they fail, the old rows stay, unless the option
 * `filters` says that the user has changed the filters. A failed `search` removes the old rows.
 *
 * When rows were deleted on the server, call `remove(...keys)` with their keys, which takes them off the screen.
 */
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
  /** how many rows a page really has: some servers send fewer than requested */
  let pageSize = size
  /** true after rows were removed, until the rows that move up into their places have been loaded */
  let hasGap = false
  const pages = () => Math.floor(total / pageSize) + 1
  const hasMore = () => state.rows.length < total && (page < pages() || hasGap)

  /** the latest request, undefined once its response has arrived. Responses to older requests are ignored. */
  let pendingRequest: object | undefined
  /** the latest request for rows that move up into the places of removed ones. It doesn't block the page. */
  let gapRequest: object | undefined
  const isFillingGap = () => !!pendingRequest && pendingRequest === gapRequest
  let latestResult = Promise.resolve(false)
  let searches = 0
  /** the search and the filters with which the rows on the screen were loaded, as JSON */
  let shownQuery = ''

  /**
   * Passes the response to `onResponse`, and resolves to whether the request has succeeded. If a newer request has been
   * sent in the meantime, ignores the response and resolves to the result of the newer request. Blocks the page until
   * the response arrives, except with `isQuiet`.
   */
  function handleLatest(
    response: Promise<ResponseRecord<Paged<Row>>>,
    isQuiet: boolean | undefined,
    onResponse: (response: ResponseRecord<Paged<Row>>) => void,
  ): Promise<boolean> {
    const thisRequest = (pendingRequest = {})
    async function wait(): Promise<boolean> {
      const received = await (isQuiet ? response : busy(response, msg))
      if (thisRequest !== pendingRequest) return latestResult
      pendingRequest = undefined
      onResponse(received)
      return !loadErrorOf(received)
    }
    return (latestResult = wait())
  }

  const requestPages = async (first: number, last: number) =>
    joinPages(
      await Promise.all(
        Array.from({ length: last - first + 1 }, (_, index) => requestRows(first + index, size)),
      ),
    )

  function show(rows: Row[]): void {
    state.rows = rows
    state.hasMore = hasMore()
    state.isFilled = rows.length > 0 || state.hasMore
  }

  /** Removes all rows, before the list is filled again from its first page. */
  function reset(query: string): void {
    shownQuery = query
    forget()
    total = 0
    page = 1
    assign(state, { rows: [], hasMore: false, isFilled: true, loadError: undefined })
  }

  /** Adds the rows of a response to those on the screen. The response has the pages from `first` to `last`. */
  function addRows(
    { totalCount, items }: Paged<Row>,
    first: number,
    last: number,
    start: RequestStart,
  ): void {
    // Rows that are loaded again replace the earlier ones, even if they have moved to another page.
    const loaded = byKey(items ?? [], first)
    const earlier = state.rows.filter((row) => !loaded.has(keyOf(row)))
    total = Number(totalCount) || 0
    if (last === 1) pageSize = items?.length && items.length < total ? Math.min(items.length, size) : size
    // The response may still have rows that `remove` has taken off the list since the request: leave them out.
    for (const key of removed) if (loaded.delete(key)) total -= 1
    hasGap = removed.size > start.removedCount
    page = Math.min(last, pages())
    state.loadError = undefined
    show([...earlier, ...loaded.values()])
    onTotal?.(total, start.requestedAt)
    fillGapSilently()
  }
  const requestStart = (): RequestStart => ({ requestedAt: performance.now(), removedCount: removed.size })

  /** Loads the list from its beginning to the page `last`. */
  function loadTo(last: number, { isQuiet, isReload }: { isQuiet?: boolean; isReload?: boolean } = {}) {
    removed.clear()
    const start = requestStart()
    const query = JSON.stringify([searches, filters()])
    return handleLatest(requestPages(1, last), isQuiet, (response) => {
      state.refreshing = 'hide'
      const loadError = loadErrorOf(response)
      if (loadError && query === shownQuery && state.rows.length) {
        // If the server has sent an error message, `api.request` has shown it. After a lost response there is none, so
        // show an error here. But not for `reload`: it runs without a tap, when the user comes back to the list.
        if (!isReload && !response.retCode) showError(response)
        return
      }
      reset(query)
      state.loadError = loadError
      if (!loadError) addRows(response.data ?? { totalCount: 0 }, 1, last, start)
      // The server may say why the list is empty: show its message.
      if (response.retCode === RetCode.notFound && response.retMsg) state.loadError = noData(response.retMsg)
    })
  }

  /** Loads more pages, and adds them to the rows on the screen. */
  function loadPages(first: number, last: number, isQuiet = false): Promise<boolean> {
    const start = requestStart()
    // Hide the retry button while loading: a tap on it would do nothing.
    state.loadError = undefined
    return handleLatest(requestPages(first, last), isQuiet, (response) => {
      const loadError = loadErrorOf(response)
      if (loadError) return void (state.loadError = loadError.canRetry ? loadError : undefined)
      const { items, totalCount = 0 } = response.data ?? {}
      // An empty page ends the list. But if this page should be full according to `totalCount`, go on with the next
      // one.
      const isEnd = !items?.length && last > totalCount / size
      addRows({ items, totalCount: isEnd ? state.rows.length : totalCount }, first, last, start)
    })
  }

  /**
   * After rows were removed, loads the rows that move up into their places. For that it requests the last pages again,
   * because they are no longer full.
   */
  const fillGap = (isQuiet?: boolean) =>
    loadPages(Math.min(page, Math.floor(state.rows.length / pageSize) + 1), page, isQuiet)

  function fillGapSilently(): void {
    if (!hasGap || !state.hasMore || pendingRequest) return
    void fillGap(true)
    gapRequest = pendingRequest
  }

  return {
    state,
    /** Returns the key of a row, or a text made from its index if the row has no key. */
    key: keyOf,
    /**
     * Loads all pages loaded so far again, or the first page if there are none. Call it when the user comes back to the
     * list. Resolves to whether it has succeeded.
     */
    reload: () => loadTo(page, { isReload: true }),
    /** Loads the first page, and removes the other rows. Resolves to whether it has succeeded. */
    load: () => loadTo(1),
    /**
     * Like `load`, but doesn't block the page, so that the user can go on typing a keyword. If it fails, the rows of
     * the former search are removed.
     */
    async search(): Promise<void> {
      searches++
      await loadTo(1, { isQuiet: true })
    },
    /** Like `load`, for a list that the user has pulled down: its header stays open until the response arrives. */
    refresh() {
      assign(state, { refreshing: 'show', loadText: '加载更多' })
      return loadTo(1)
    },
    /**
     * Loads the next page. At the end of the list, shows 无更多数据 if the list has several pages or `showEnd` is set.
     */
    async loadMore(): Promise<void> {
      // If rows were removed, the list may still be loading the ones that move up into their places. Wait for that,
      // then load the next page.
      while (isFillingGap()) await latestResult
      if (pendingRequest) return
      if (hasMore()) {
        business.initLoading(state, Footer.more)
        // If the rows that move up into the places of removed ones couldn't be loaded, load them before the next page.
        if (hasGap) await fillGap()
        if (page < pages() && !hasGap && !pendingRequest) await loadPages(page + 1, page + 1)
      } else if (pages() > 1 || showEnd) business.initLoading(state, Footer.end)
      else if (environment.platform !== 'iOS') business.initLoading(state, Footer.hidden)
    },
    /**
     * Removes rows from the screen by their keys, for example after they were deleted on the server. Then loads the
     * rows that move up into their places.
     */
    remove(...keys: unknown[]) {
      for (const key of keys) removed.add(key)
      const rest = state.rows.filter((row) => !keys.includes(keyOf(row)))
      // Subtract the removed rows from `total`, but not twice: the latest `totalCount` may already be without them. It
      // is then lower than the number of rows on the screen, so subtract them from that number instead.
      total = Math.max(total, state.rows.length) - (state.rows.length - rest.length)
      hasGap = true
      show(rest)
      fillGapSilently()
    },
  }
}
