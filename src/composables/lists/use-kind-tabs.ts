import { reactive } from 'vue'
import { useShared } from '@/shared'
import type { PagePath, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'

export interface TabKind {
  title: string
  /** the name of its picture; for the selected tab `_selected` is added */
  icon: string
  /** the page with the list: a tab host itself, whose tabs may have badges */
  page: PagePath
  /** the parameters of this page's address that contain the first counts for those badges */
  counts?: readonly ParameterName[]
}

/**
 * Returns the tabs of a page with one list for each kind, such as flight and hotel orders. Also returns the index of
 * the tab that is selected at first: the page parameter `selected` names it, as "tab0" for the first tab.
 *
 * The page's address may contain counts for badges, which are passed on to the pages in the tabs. The counts of the
 * selected tab have the names in `countParams`, those of the other tabs the names in `TabKind.counts`. Each embedded
 * page receives its counts under the names in `countParams`.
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
