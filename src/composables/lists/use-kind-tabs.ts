import { reactive } from 'vue'
import type { PagePath, ParameterName } from '@/between-pages'
import { useShared } from '@/shared'
import type { TabItemRecord } from './tabs'

export interface TabKind {
  title: string
  /**
   * the name of the tab's pictures: `flow_loan` stands for flow_loan.png, and for flow_loan_selected.png while the tab
   * is selected
   */
  icon: string
  page: PagePath
  /** the tab host's page parameters that contain the counts for this tab: `['hp', 'hc']` for `?hp=3&hc=4` */
  counts?: readonly ParameterName[]
}

/**
 * For a page with a tab for each kind of order or application, such as 我的订单 with the tabs 机票 and 酒店.
 *
 * Each tab embeds a page that can show counts in badges. This page receives its initial counts in the parameters
 * `countParams`, such as `['p', 'c']`. They come from the tab host's address, such as `?p=1&c=2&hp=3&hc=4`: `p` and `c`
 * are for the tab that is selected at first, and `TabKind.counts` has the names for any other tab.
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

  return {
    /** the tabs, for a tab host such as the widget `img-bar` */
    tabItems,
    /**
     * the index of the tab that is selected at first. The page parameter `selected` names this tab: "tab1" is the
     * second one. By default it is the first one.
     */
    selectedIndex,
  }
}
