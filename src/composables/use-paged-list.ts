import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ListFooter, type Paged, type ResponseRecord } from '@/shared'
import { useBusy } from './use-busy'

interface PagedListOptions<Row> {
  /** asks the server for one page, counted from 1 */
  ask: (page: number) => Promise<ResponseRecord<Paged<Row>>>
  /** what tells one row from another; rows that moved on meanwhile then don't come twice */
  key: (row: Row) => unknown
  /** the number of rows by which the pages are counted */
  size?: number
  /** whether the end is told of a list that fits one page, too */
  tellEnd?: boolean
  /** hears the length of the whole list with each page that arrives */
  counted?: (total: number) => void
  /** what the user waits for */
  msg?: string
}

interface PagedListState<Row> extends ListFooter {
  rows: Row[]
  /** false when there is nothing to list: the page then says so instead */
  isFilled: boolean
  /** the last question had no answer: its page can be asked for again */
  isMissing: boolean
  hasMore: boolean
  refreshing: 'show' | 'hide'
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>

/** A list that arrives page by page: refreshed by a pull, continued at its end. `paged-list` draws it. */
export function usePagedList<Row>({ ask, key, size = 10, tellEnd, counted, msg }: PagedListOptions<Row>) {
  const { environment } = usePhone()
  const { business } = useShared()
  const busy = useBusy({ mayLeave: true })

  const state = shallowReactive<PagedListState<Row>>({
    rows: [],
    isFilled: true,
    isMissing: false,
    hasMore: false,
    refreshing: 'hide',
    loadText: '加载更多',
    loading_display: 'hide',
    loading_refresh_display: 'hide',
  })
  // Rows that were taken away stay known: a page that is asked for again doesn't bring them back.
  const known = new Set<unknown>()
  let total = 0
  let page = 1
  let isShortened = false
  const pages = () => Math.floor(total / size) + 1
  const hasMore = () => known.size < total && (page < pages() || isShortened)
  // Only the latest question counts: what still arrives for an older one is dropped.
  let question: object | undefined

  /** All pages up to this one, as one answer. */
  async function askUpTo(last: number): Promise<ResponseRecord<Paged<Row>>> {
    const answers = await Promise.all(Array.from({ length: last }, (_, at) => ask(at + 1)))
    const missing = answers.find(({ retCode, data }) => retCode !== '200' || !data)
    const { totalCount = 0 } = answers.at(-1)?.data ?? {}
    const items = answers.flatMap(({ data }) => data?.items ?? [])
    return missing ?? { retCode: '200', data: { totalCount, items } }
  }

  async function load(asked: number, isNew: boolean, isSearch = false): Promise<void> {
    const own = (question = {})
    const answer = isNew ? askUpTo(asked) : ask(asked)
    const { retCode, data } = await (isSearch ? answer : busy(answer, msg))
    if (own !== question) return
    question = undefined
    if (isNew) {
      Object.assign(state, { rows: [], refreshing: 'hide' })
      known.clear()
      total = 0
      page = 1
    }
    state.isMissing = retCode !== '200' || !data
    state.hasMore = hasMore()
    if (retCode !== '200' || !data) return
    page = asked
    total = data.totalCount
    isShortened = false
    const news = (data.items ?? []).filter((row) => !known.has(key(row)))
    for (const row of news) known.add(key(row))
    state.rows = [...state.rows, ...news]
    state.isFilled = state.rows.length > 0
    state.hasMore = hasMore()
    counted?.(total)
  }

  return {
    state,
    key,
    /** Brings what is there anew and in its place, as when the user comes back to the list. */
    renew: () => load(page, true),
    /** Replaces the rows by the first page. */
    load: () => load(1, true),
    /** The same for a search, during which the page stays in use. */
    search: () => load(1, true, true),
    /** The same for a pull, whose header stays open until the answer. */
    refresh() {
      Object.assign(state, { refreshing: 'show', loadText: '加载更多' })
      return load(1, true)
    },
    async loadMore(): Promise<void> {
      if (question) return
      if (pages() === 1 && !tellEnd) {
        if (environment.platform !== 'iOS') business.initLoading(state, 2)
      } else if (pages() === 1 || (page >= pages() && !isShortened)) business.initLoading(state, 0)
      else {
        business.initLoading(state, 1)
        // The page that came last has something new when rows before its end have gone.
        if (isShortened) await load(page, false)
        if (page < pages() && !isShortened && !question) await load(page + 1, false)
      }
    },
    /** Takes a row away that is settled. */
    remove(settled: unknown) {
      state.rows = state.rows.filter((row) => key(row) !== settled)
      isShortened = true
      state.hasMore = hasMore()
      state.isFilled = state.rows.length > 0 || state.hasMore
    },
  }
}
