import { shallowReactive } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ListFooter, type Paged, type ResponseRecord } from '@/shared'
import { Footer } from '@/shared/business'
import { answered } from '@/shared/codes/answers'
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
  /** what the server lists, as far as it has come; rows that are settled aren't shown, even where they still stand there */
  let listed: Row[] = []
  const settled = new Set<unknown>()
  let total = 0
  let page = 1
  let isShortened = false
  const pages = () => Math.floor(total / size) + 1
  const hasMore = () => listed.length < total && (page < pages() || isShortened)
  // Only the latest question counts: what still arrives for an older one is dropped.
  let question: object | undefined

  /** All pages up to this one, as one answer. */
  async function askUpTo(last: number): Promise<ResponseRecord<Paged<Row>>> {
    const answers = await Promise.all(Array.from({ length: last }, (_, at) => ask(at + 1)))
    const missing = answers.find(({ retCode, data }) => retCode !== answered.yes || !data)
    const { totalCount = 0 } = answers.at(-1)?.data ?? {}
    const items = answers.flatMap(({ data }) => data?.items ?? [])
    return missing ?? { retCode: answered.yes, data: { totalCount, items } }
  }

  function show(rows: Row[]): void {
    listed = rows
    state.rows = rows.filter((row) => !settled.has(key(row)))
    state.hasMore = hasMore()
    state.isFilled = state.rows.length > 0 || state.hasMore
  }

  async function load(asked: number, isNew: boolean, isQuiet = false): Promise<void> {
    const own = (question = {})
    if (isNew) settled.clear()
    const settledBefore = settled.size
    const answer = isNew ? askUpTo(asked) : ask(asked)
    const { retCode, data } = await (isQuiet ? answer : busy(answer, msg))
    if (own !== question) return
    question = undefined
    if (isNew) {
      Object.assign(state, { rows: [], refreshing: 'hide' })
      listed = []
      total = 0
      page = 1
    }
    state.isMissing = retCode !== answered.yes || !data
    state.hasMore = hasMore()
    if (retCode !== answered.yes || !data) return
    page = asked
    total = data.totalCount
    isShortened = settled.size > settledBefore
    // A page that is asked for again takes its own place; a row that has moved on meanwhile doesn't come twice.
    const came = new Map((data.items ?? []).map((row) => [key(row), row]))
    show([...listed.filter((row) => !came.has(key(row))), ...came.values()])
    counted?.(total)
    moveUp()
  }

  /** What comes after the rows that are shown takes the place of those that were settled. */
  function moveUp(): void {
    if (isShortened && state.hasMore && !question) void load(page, false, true)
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
        if (environment.platform !== 'iOS') business.initLoading(state, Footer.hidden)
      } else if (!hasMore()) business.initLoading(state, Footer.end)
      else {
        business.initLoading(state, Footer.more)
        // What should have moved up didn't come: it must, before a page after it is asked for.
        if (isShortened) await load(page, false)
        if (page < pages() && !isShortened && !question) await load(page + 1, false)
      }
    },
    /** Takes a row away that is settled. */
    remove(row: unknown) {
      settled.add(row)
      total -= 1
      isShortened = true
      show(listed.filter((one) => key(one) !== row))
      moveUp()
    },
  }
}
