import { reactive, type Reactive } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type ListFooter, type Paged, type ResponseRecord } from '@/shared'

export interface PagedListOptions<Item, Row> {
  /** asks the server for one page, counted from 1 */
  ask: (page: number) => Promise<ResponseRecord<Paged<Item>>>
  row: (item: Item) => Row
  /** the number of rows by which the pages are counted */
  size?: number
  /** whether the end is told of a list that fits one page, too */
  tellEnd?: boolean
  /** what the user reads while a page is on its way */
  busy?: string
  /** the length of the whole list, after each page that arrived */
  counted?: (total: number) => void
}

export interface PagedListState<Row> extends ListFooter {
  rows: Row[]
  total: number
  /** false when there is nothing to list: the page then says so instead */
  filled: boolean
  refreshing: 'show' | 'hide'
}

export interface PagedList<Row> {
  state: Reactive<PagedListState<Row>>
  /** asks for the first page anew and replaces the rows by it */
  refresh(): Promise<void>
  loadMore(): Promise<void>
}

/** A list that arrives page by page: refreshed by a pull, continued at its end. `paged-list` draws it. */
export function usePagedList<Item, Row>(options: PagedListOptions<Item, Row>): PagedList<Row> {
  const { ask, row, size = 10, busy = '正在努力加载中，请稍候', tellEnd, counted } = options
  const { environment, native } = usePhone()
  const { business } = useShared()

  const state = reactive({
    rows: [],
    total: 0,
    filled: true,
    refreshing: 'hide',
    loadText: '加载更多',
    loading_display: 'hide',
    loading_refresh_display: 'hide',
  }) as Reactive<PagedListState<Row>>
  const rows = state.rows as Row[]

  let page = 1
  let adding = false
  // Each refresh begins a new list; what still arrives for an older one is dropped.
  let list = 0

  async function load(asked: number): Promise<void> {
    const own = asked === 1 ? ++list : list
    native.progress.progress({ msg: busy })
    const { retCode, data } = await ask(asked)
    if (own !== list) return
    if (asked === 1) {
      state.refreshing = 'hide'
      state.total = 0
      rows.length = 0
      page = 1
    }
    if (retCode === '200' && data) {
      page = asked
      state.total = data.totalCount
      rows.push(...(data.items ?? []).map(row))
      state.filled = rows.length > 0
      counted?.(data.totalCount)
    }
    native.progress.dismiss()
  }

  return {
    state,
    async refresh() {
      state.refreshing = 'show'
      state.loadText = '加载更多'
      adding = false
      await load(1)
    },
    async loadMore() {
      if (adding) return
      const pages = Math.floor(state.total / size) + 1
      if (pages === 1 && !tellEnd) {
        if (environment.platform !== 'iOS') business.initLoading(state, 2)
      } else if (page >= pages) business.initLoading(state, 0)
      else {
        adding = true
        business.initLoading(state, 1)
        await load(page + 1)
        adding = false
      }
    },
  }
}
