import { reactive } from 'vue'
import { useShared } from '@/shared'
import type { PagePath, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'

export interface TabKind {
  title: string
  /**
   * the name of the tab's pictures: `flow_loan` stands for flow_loan.png, and for flow_loan_selected.png while the tab
   * is selected
   */
  icon: string
  /** the page that the tab embeds. It may be a tab host itself, with badges on its own tabs. */
  page: PagePath
  /**
   * the parameters of the outer page that have the initial counts for the badges in `page`, for example `hp` and `hc`.
   * If this tab is selected at first, the parameters `countParams` of `useKindTabs` have them instead.
   */
  counts?: readonly ParameterName[]
}

/**
 * Returns `tabItems`, the tabs of a page with one list for each kind, such as flight and hotel orders. Also returns
 * `selectedIndex`, the index of the tab that is selected at first. The page parameter `selected` names this tab: "tab0"
 * is the first one, and the default.
 *
 * The pages in the tabs can have badges. Each of these pages receives its initial counts in its parameters
 * `countParams`, for example `p` and `c`. The outer page, which has the tabs, receives them all:
 * - in its own `p` and `c`, the counts for the tab that is selected at first;
 * - in the parameters that `TabKind.counts` names, such as `hp` and `hc` for hotels, the counts for the other tabs.
 */
export function useKindTabs(kinds: TabKind[], countParams: ParameterName[]) {
  const { utils } = useShared()

  const selected = utils.getUrlParam('selected')
  const selectedIndex = Math.max(
    0,
    kinds.findIndex((_, index) => selected === `tab${index}`),
  )
  const countsOf = ({ counts = [] }: TabKind, isSelected: boolean) =>
    Object.fromEntries(
      countParams.map((name, index) => {
        const source = isSelected ? name : counts[index]
        return [name, source && utils.getUrlParam(source)]
      }),
    )
  const tabItems = reactive(
    kinds.map((kind, index): TabItemRecord => ({
      index,
      title: kind.title,
      src: utils.pageAddress(kind.page, countsOf(kind, index === selectedIndex)),
      selectedImage: `assets:${kind.icon}_selected.png`,
      image: `assets:${kind.icon}.png`,
    })),
  )

  return { tabItems, selectedIndex }
}
