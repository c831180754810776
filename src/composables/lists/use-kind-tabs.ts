import { reactive } from 'vue'
import { useShared } from '@/shared'
import type { PagePath, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'

export interface TabKind {
  title: string
  /**
   * the name of the tab's picture: `flow_loan` stands for flow_loan.png, and flow_loan_selected.png when the tab is
   * selected
   */
  icon: string
  /** the page that the tab embeds. It may be a tab host itself, with badges on its own tabs. */
  page: PagePath
  /**
   * the page parameters with the initial counts for the badges in `page`. If this tab is selected at first, the
   * parameters `countParams` of `useKindTabs` have them instead.
   */
  counts?: readonly ParameterName[]
}

/**
 * Returns `tabItems`, the tabs of a page with one list for each kind, such as flight and hotel orders. Also returns
 * `selectedIndex`, the tab that is selected at first. The page parameter `selected` names it: "tab0" is the first tab,
 * which is also the default.
 *
 * The embedded pages can have badges. Their initial counts are in the outer page's address: those for the selected tab
 * under the names `countParams`, those for each other tab under its `TabKind.counts`. Each embedded page receives its
 * own counts as `countParams`. Example, `order-main`: `p` and `c` are for the selected tab, `hp` and `hc` for the
 * hotels if another tab is selected.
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
