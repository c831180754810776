import { reactive } from 'vue'
import { useShared } from '@/shared'
import type { PagePath, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'

export interface TabKind {
  title: string
  /** the name of its picture, marked and plain */
  icon: string
  /** a host of tabs itself, some of them with a badge */
  page: PagePath
  /** the parameters with the first counts of those badges */
  counts?: readonly ParameterName[]
}

/**
 * The tabs of a page that gathers one list for each kind. Whoever opens it may know how much is under way: every host
 * of lists gets its own counts in the parameters `given`.
 */
export function useKindTabs(kinds: TabKind[], params: ParameterName[]) {
  const { utils } = useShared()

  const selected = utils.getUrlParam('selected')
  const selectedIndex = Math.max(
    0,
    kinds.findIndex((_, index) => selected === `tab${index}`),
  )
  const countsOf = ({ counts = [] }: TabKind, isSelected: boolean) =>
    Object.fromEntries(
      params.map((name, place) => {
        const own = isSelected ? name : counts[place]
        return [name, own && utils.getUrlParam(own)]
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
