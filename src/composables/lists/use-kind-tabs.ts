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
   * the names of the parameters in which the outer page receives the initial counts for the badges in `page`, such as
   * `['hp', 'hc']`; see `useKindTabs`
   */
  counts?: readonly ParameterName[]
}

/**
 * For a page with a tab for each kind of order or application, such as 我的订单 with the tabs 机票 and 酒店. Returns
 * - `tabItems`, the tabs, for a tab host such as the widget `img-bar`;
 * - `selectedIndex`, the index of the tab that is selected at first. The page parameter `selected` names this tab:
 *   "tab1" is the second one. By default it is the first one.
 *
 * Each tab embeds a page that can show counts in badges. The embedded pages receive their initial counts in the
 * parameters `countParams`, such as `['p', 'c']`. The outer page has received all counts in its own parameters, and
 * passes them on:
 * - The counts for the tab that is selected at first are in parameters of the same names, `p` and `c`.
 * - The counts for each other tab are in the parameters that its `TabKind.counts` names, such as `hp` and `hc` for
 *   hotels.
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
