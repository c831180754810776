import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '#domain/assign'
import { RetCode } from '#domain/codes/ret-code'
import type { Paged, ResponseRecord } from '#domain/records/response'
import { loadErrorOf, noData, useErrorToast, type LoadError } from '@/composables/data/use-error-toast'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared, type ListFooter } from '@/shared'
import { Footer } from '@/shared/business'

interface PagedListOptions<Row> {
  /** Requests one page; the first page is 1. */
  requestRows: (page: number, limit: number) => Promise<ResponseRecord<Paged<Row>>>
  /**
   * Returns the current filters and sorting, if the user can change them. If loading fails after a change, the rows on
   * the screen are removed, because they don't match the new filters.
   */
  filters?: () => unknown
  /**
   * Returns the id of a row. If a row moves to another page of the list while the user scrolls, the list recognises it
   * by its id and shows it only once.
   */
  key: (row: Row) => unknown
  /** rows per request, 10 by default */
  size?: number
  /** whether 无更多数据 appears at the end of the list even if the list fits on one page */
  showEnd?: boolean
  /**
   * Runs after each successful response. `total` is the number of rows in the whole list, and `requestedAt` is the time
   * of the request (`performance.now()`).
   */
  onTotal?: (total: number, requestedAt: number) => void
  /** the message shown while the list loads, 正在努力加载中，请稍候 by default */
  msg?: string
}

interface PagedListState<Row> extends ListFooter {
  rows: Row[]
  /** false if the list has loaded and is empty. The page then shows a text in place of the list. */
  isFilled: boolean
  /**
   * why rows are missing: the error of a failed request, or the server's explanation for an empty list. It is shown
   * below the rows or in their place.
   */
  loadError?: LoadError
  hasMore: boolean
  refreshing: 'show' | 'hide'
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
     * list, such as "at 12". `page` is the page that the first row is on.
     */
    byKey(rows: Row[], page: number): Map<unknown, Row> {
      const first = page > 1 ? (page - 1) * size : 0
      for (const [index, row] of rows.entries()) if (!key(row)) indexKeys.set(row, `at ${first + index}`)
      return new Map(rows.map((row) => [keyOf(row), row]))
    },
    forget: () => indexKeys.clear(),
  }
}

/** Joins the responses for several pages into one. If a page couldn't be loaded, returns the response for that page. */
function joinPages<Row>(responses: ResponseRecord<Paged<Row>>[]): ResponseRecord<Paged<Row>> {
  const last = responses.findLast(({ data }) => data)
  const items = responses.flatMap(({ data }) => data?.items ?? [])
  return (
    responses.find(loadErrorOf) ?? (last?.data ? { ...last, data: { ...last.data, items } } : responses[0]!)
  )
}

/**
 * Returns a list that loads page by page. Pass it to the widget `paged-list`: it shows the rows, loads more when the
 * user scrolls to the end, and reloads the list when the user pulls it down. The list is empty until you call `load`,
 * `reload` or `search`. The caller needn't show an error: after a failure the old rows stay on the screen, except after
 * `search`, or if the user has changed the `filters`.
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
  let total = 0
  let page = 1
  /** the next page to load. After a deletion this can be an earlier page, because rows have moved up to it. */
  let next = 1
  /** how many rows a page really has: some servers send fewer than requested */
  let pageSize = size
  const pages = () => Math.floor(total / pageSize) + 1
  const hasMore = () => state.rows.length < total && next <= pages()

  /** the latest request, undefined once its response has arrived. Responses to older requests are ignored. */
  let pendingRequest: { resend: () => Promise<boolean> } | undefined
  let latestResult = Promise.resolve(false)
  /** the result of the latest background request for rows in place of deleted ones */
  let filled = latestResult
  let searches = 0
  /** the search and the filters with which the rows on the screen were loaded, as JSON */
  let shownQuery = ''

  /**
   * Passes the response to `onResponse`, and resolves to whether the request has succeeded. If a newer request was sent
   * in the meantime, ignores the response, and resolves to the newer request's result. Blocks the page while the
   * request is pending, unless `isQuiet` is true.
   */
  function handleLatest(
    response: Promise<ResponseRecord<Paged<Row>>>,
    resend: () => Promise<boolean>,
    isQuiet: boolean | undefined,
    onResponse: (response: ResponseRecord<Paged<Row>>) => void,
  ): Promise<boolean> {
    const thisRequest = (pendingRequest = { resend })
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
    requestedAt: number,
  ): void {
    // Rows that are loaded again replace the earlier ones, even if they have moved to another page.
    const loaded = byKey(items ?? [], first)
    // If all pages were loaded again, rows that are missing in the response don't exist any more.
    const earlier = first === 1 ? [] : state.rows.filter((row) => !loaded.has(keyOf(row)))
    total = Number(totalCount) || 0
    if (last === 1) pageSize = items?.length && items.length < total ? Math.min(items.length, size) : size
    page = Math.min(last, pages())
    next = page + 1
    state.loadError = undefined
    show([...earlier, ...loaded.values()])
    onTotal?.(total, requestedAt)
  }

  /**
   * Loads the pages from 1 to `last`, and replaces all rows by them. If the response has no data, the list becomes
   * empty, unless `keepsRows` is true.
   */
  function loadTo(
    last: number,
    options: { isQuiet?: boolean; isReload?: boolean; keepsRows?: boolean } = {},
  ): Promise<boolean> {
    const { isQuiet, isReload, keepsRows } = options
    const requestedAt = performance.now()
    const query = JSON.stringify([searches, filters()])
    const resend = () => loadTo(last, options)
    return handleLatest(requestPages(1, last), resend, isQuiet, (response) => {
      state.refreshing = 'hide'
      const loadError = loadErrorOf(response)
      if (loadError && query === shownQuery && state.rows.length) {
        // `api.request` has already shown the server's message. Only a lost response needs a message here.
        if (!isReload && !response.retCode) showError(response)
        return
      }
      if (keepsRows && !response.data && state.rows.length) return
      reset(query)
      state.loadError = loadError
      if (!loadError) addRows(response.data ?? { totalCount: 0 }, 1, last, requestedAt)
      // The server may say why the list is empty: show its message.
      if (response.retCode === RetCode.notFound && response.retMsg) state.loadError = noData(response.retMsg)
    })
  }

  /** Loads the pages from `next` to `last`, and adds their rows to those on the screen. */
  function loadNext(last: number, isQuiet = false): Promise<boolean> {
    const first = next
    const requestedAt = performance.now()
    // Hide the retry button until the response arrives: `loadMore` ignores taps while a request is pending.
    state.loadError = undefined
    const resend = () => loadNext(last, isQuiet)
    return handleLatest(requestPages(first, last), resend, isQuiet, (response) => {
      const loadError = loadErrorOf(response)
      if (loadError) {
        // The retry button appears in place of the footer.
        business.initLoading(state, Footer.hidden)
        return void (state.loadError = loadError.canRetry ? loadError : undefined)
      }
      const { items, totalCount = 0 } = response.data ?? {}
      // If others have removed rows, the rows after them have moved up to earlier pages: load all pages again. `total`
      // is Infinity if it isn't known yet.
      if ((last > 1 || !response.data) && totalCount < total && total < Infinity)
        return void loadTo(last, { isQuiet, keepsRows: true })
      // An empty last page ends the list, even if `totalCount` is higher than the number of rows.
      const isEnd = !items?.length && last > totalCount / size
      const rowsBefore = first === 1 ? 0 : state.rows.length
      addRows({ items, totalCount: isEnd ? rowsBefore : totalCount }, first, last, requestedAt)
    })
  }

  return {
    state,
    /** Returns the id of a row, or a text with its index if it has no id. */
    key: keyOf,
    /**
     * Loads again all pages that are on the screen, or the first page if there are none. Call it each time the page
     * appears. Resolves to whether it has succeeded.
     */
    reload: () => loadTo(page, { isReload: true }),
    /**
     * Loads the first page, and replaces all rows by it. Call it when the user has changed the filters. Resolves to
     * whether it has succeeded.
     */
    load: () => loadTo(1),
    /** Loads the first page for a new keyword, which `requestRows` has to send. The user can go on typing meanwhile. */
    async search(): Promise<void> {
      searches++
      await loadTo(1, { isQuiet: true })
    },
    /**
     * Like `load`, but for a list that the user has pulled down: the text 刷新 above the rows stays visible until the
     * response arrives.
     */
    refresh() {
      assign(state, { refreshing: 'show', loadText: '加载更多' })
      return loadTo(1)
    },
    /** Loads the next page. At the end of the list, shows 无更多数据 if the list has several pages or `showEnd` is set. */
    async loadMore(): Promise<void> {
      await filled
      if (pendingRequest) return
      if (hasMore()) {
        business.initLoading(state, Footer.more)
        await loadNext(page + 1)
      } else if (pages() > 1 || showEnd) business.initLoading(state, Footer.end)
      else if (environment.platform !== 'iOS') business.initLoading(state, Footer.hidden)
    },
    /** Removes rows that were deleted on the server, by their ids, and loads the rows that follow. */
    remove(...keys: unknown[]) {
      const rest = state.rows.filter((row) => !keys.includes(keyOf(row)))
      total -= state.rows.length - rest.length
      next = Math.min(page, Math.floor(rest.length / pageSize) + 1)
      show(rest)
      // The response to a pending request may still have the deleted rows.
      if (pendingRequest) void pendingRequest.resend()
      else if (state.hasMore) filled = loadNext(page, true)
    },
  }
}
