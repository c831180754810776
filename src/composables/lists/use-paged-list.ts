import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '#domain/assign'
import { RetCode } from '#domain/codes/ret-code'
import type { Paged, ResponseRecord } from '#domain/records/response'
import {
  loadErrorOf,
  noData,
  reasonIn,
  useErrorToast,
  type LoadError,
} from '@/composables/data/use-error-toast'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared, type ListFooter } from '@/shared'
import { Footer } from '@/shared/business'

interface PagedListOptions<Row> {
  /** Requests one page; the first page is 1. `keyword` is that of the latest `search`, by default "". */
  requestRows: (page: number, limit: number, keyword: string) => Promise<ResponseRecord<Paged<Row>>>
  /**
   * Returns the current filters and sorting, if the user can change them. If loading fails after a change, the rows on
   * the screen are removed, because they don't match the new filters.
   */
  filters?: () => unknown
  /** Returns the id of a row. A row that has moved to another page meanwhile is then shown only once. */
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
  /** the keyword of the latest search */
  keyword: string
  /** the keyword of the rows on the screen. It changes when a search has ended, even if the search has failed. */
  shownKeyword: string
  /**
   * changes after `load`, and when rows for another search or filter, or an error, have replaced all rows: the list then
   * scrolls to its top
   */
  restarts: number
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

/**
 * Returns a list that loads page by page. Pass it to the widget `paged-list`: it shows the rows, loads more when the
 * user scrolls to the end, and reloads the list when the user pulls it down. The list is empty until you call `load`,
 * `reload` or `search`. The caller needn't show an error: after a failure the old rows stay on the screen, unless the
 * user has changed the keyword or the `filters`, or another page has changed one of the rows.
 */
export function usePagedList<Row>(options: PagedListOptions<Row>) {
  const { requestRows, filters = () => '', size = 10, showEnd, onTotal, msg } = options
  const { after, channel, environment } = usePhone()
  const { business } = useShared()
  const showError = useErrorToast()
  const busy = useBusy({ mayLeave: true })

  const state = shallowReactive<PagedListState<Row>>({
    rows: [],
    keyword: '',
    shownKeyword: '',
    restarts: 0,
    isFilled: true,
    hasMore: false,
    refreshing: 'hide',
    loadText: '加载更多',
    loading_display: 'hide',
    loading_refresh_display: 'hide',
  })
  const key = (row: Row) => options.key(row) || row
  const unique = (rows: Row[]) => [...new Map(rows.map((row) => [key(row), row])).values()]
  let total = 0
  /** how many pages are on the screen */
  let pages = 1
  /** whether rows were deleted since the pages have loaded: the rows after them have moved up to earlier pages */
  let hasDeleted = false
  /** the keyword and the filters of the rows on the screen, as JSON */
  let shownQuery = ''
  /** whether the server may have changed one of the rows since the list has loaded: see the channel `changedRow` */
  let isOutdated = false
  /** the result of the latest request. Responses to older requests are ignored. */
  let latest = Promise.resolve(false)
  /** the last page that the latest request loads, 0 if no request is pending */
  let pending = 0

  // Outdated rows are removed if they can't be reloaded. Otherwise the user could open the old version of an edited row
  // in the form, and save its old values again.
  channel('changedRow').listen(({ data }) => {
    isOutdated ||= state.rows.some((row) => key(row) === data)
  })

  function show(rows: Row[]): void {
    state.rows = rows
    state.hasMore = rows.length < total
    state.isFilled = rows.length > 0 || state.hasMore
  }

  /**
   * Loads the pages from `first` to `last`. Page 1 replaces all rows, and later pages are added to them. Blocks the
   * page meanwhile, unless `isQuiet` is true. Calls `onFailure` if loading fails and the rows stay on the screen.
   * Resolves to whether the latest request has succeeded.
   */
  function loadPages(
    first: number,
    last: number,
    onFailure: (response: ResponseRecord) => void,
    isQuiet = false,
  ): Promise<boolean> {
    const requestedAt = performance.now()
    const query = JSON.stringify([state.keyword, filters()])
    const numbers = Array.from({ length: last - first + 1 }, (_, index) => first + index)
    const requests = Promise.all(numbers.map((page) => requestRows(page, size, state.keyword)))

    async function showResponse(): Promise<boolean> {
      const responses = await (isQuiet ? requests : busy(requests, msg))
      if (result !== latest) return latest
      pending = 0
      assign(state, { refreshing: 'hide', shownKeyword: state.keyword })
      const failed = responses.find(loadErrorOf)
      if (failed) {
        if (state.rows.length && query === shownQuery && !isOutdated) onFailure(failed)
        else {
          total = 0
          state.restarts++
          assign(state, { rows: [], hasMore: false, isFilled: true, loadError: loadErrorOf(failed) })
        }
        return false
      }

      const totalCount = Math.max(...responses.map(({ data }) => data?.totalCount ?? 0))
      // If others have deleted rows, the rows after them have moved up to earlier pages.
      if (first > 1 && totalCount < total) return loadPages(1, last, onFailure, isQuiet)
      const loaded = responses.map(({ data }) => data?.items ?? [])
      const earlier = unique([...(first > 1 ? state.rows : []), ...loaded.slice(0, -1).flat()])
      const rows = unique([...earlier, ...loaded.at(-1)!])
      // Some servers count more rows than they send, or repeat their last page: a page without new rows ends the list.
      const isEnd = rows.length === earlier.length && last * size >= totalCount
      total = isEnd ? rows.length : totalCount
      pages = last
      if (first === 1) hasDeleted = isOutdated = false
      if (query !== shownQuery) state.restarts++
      shownQuery = query
      // The server may say why the list is empty.
      const reason = rows.length ? '' : reasonIn(responses[0]!)
      state.loadError = reason ? noData(reason) : undefined
      show(rows)
      onTotal?.(total, requestedAt)
      return true
    }
    const result = showResponse()
    pending = last
    return (latest = result)
  }

  /**
   * Loads the pages up to `last` that are missing or outdated. If this fails and the list has more rows, a retry button
   * appears below the rows.
   */
  function loadTo(last: number, isQuiet?: boolean): Promise<boolean> {
    state.loadError = undefined
    const offerRetry = (response: ResponseRecord) => {
      const loadError = loadErrorOf(response)
      // The retry button appears in place of the footer.
      business.initLoading(state, Footer.hidden)
      state.loadError = state.hasMore && loadError?.canRetry ? loadError : undefined
    }
    return loadPages(hasDeleted ? 1 : pages + 1, last, offerRetry, isQuiet)
  }

  async function restart(isQuiet?: boolean): Promise<boolean> {
    const isLoaded = await loadPages(1, 1, showError, isQuiet)
    if (isLoaded) state.restarts++
    return isLoaded
  }

  function reload(isRetry = false): Promise<boolean> {
    const request = loadPages(
      1,
      state.rows.length ? pages : 1,
      (response) => {
        if (!isRetry && response.retCode === RetCode.noResponse)
          after(2000, () => latest === request && void reload(true))
      },
      isRetry,
    )
    return request
  }

  return {
    state,
    /** Returns the id of a row, or the row itself if it has no id. */
    key,
    /**
     * Loads again all pages that are on the screen, or the first page if there are none. Call it each time the page
     * appears. Resolves to whether it has succeeded. If there is no response and the old rows stay on the screen, they are
     * loaded once more after 2 seconds.
     */
    reload: () => reload(),
    /**
     * Loads the first page, and replaces all rows by it. Call it when the user has changed the filters. Resolves to
     * whether it has succeeded.
     */
    load: () => restart(),
    /** Loads the first page for a new keyword. The user can go on typing meanwhile. */
    search(keyword: string): Promise<boolean> {
      state.keyword = keyword
      return restart(true)
    },
    /**
     * Like `load`, but for a list that the user has pulled down: the text 刷新 above the rows stays visible until the
     * response arrives.
     */
    refresh() {
      assign(state, { refreshing: 'show', loadText: '加载更多' })
      return loadPages(1, 1, showError)
    },
    /** Loads the next page. At the end of the list, shows 无更多数据 if the list has several pages or `showEnd` is set. */
    async loadMore(): Promise<void> {
      const { restarts } = state
      // If the rows on the screen are being reloaded, wait for them.
      if (pending === pages && !(await latest)) return
      // After a new search or filter, the user is no longer at the end of the list.
      if (pending || state.restarts !== restarts) return
      if (state.hasMore) {
        business.initLoading(state, Footer.more)
        await loadTo(pages + 1)
      } else if (total >= size || showEnd) business.initLoading(state, Footer.end)
      else if (environment.platform !== 'iOS') business.initLoading(state, Footer.hidden)
    },
    /** Removes rows that were deleted on the server, by their ids, and loads the rows that follow. */
    remove(...keys: unknown[]) {
      const rest = state.rows.filter((row) => !keys.includes(key(row)))
      total -= state.rows.length - rest.length
      hasDeleted = true
      show(rest)
      // The response to a pending request may still have the deleted rows.
      if (pending || state.hasMore) void loadTo(pending || pages, true)
    },
  }
}
