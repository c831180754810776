import { reactive } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { PagePath, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'
import type { BadgeChannel } from './use-status-tabs'

export interface TabKind {
  title: string
  /** the name of its picture, marked and plain */
  icon: string
  /** a host of tabs itself, some of them with a badge */
  page: PagePath
  /** where that host hears its counts */
  badge?: BadgeChannel
  /** the parameters with the counts, for its second tab and those that follow */
  counts?: ParameterName[]
}

/**
 * The tabs of a page that gathers one list for each kind. Whoever opens it may know how much is under way: the kind
 * shown first hears it by the parameters `given`, the others when they are looked at.
 */
export function useKindTabs(kinds: TabKind[], given: ParameterName[]) {
  const phone = usePhone()
  const { utils } = useShared()

  const selected = utils.getUrlParam('selected')
  const selectedIndex = Math.max(
    0,
    kinds.findIndex((_, index) => selected === `tab${index}`),
  )
  const counts = Object.fromEntries(given.map((name) => [name, utils.getUrlParam(name)]))
  const tabItems = reactive(
    kinds.map(({ title, icon, page }, index): TabItemRecord => ({
      index,
      title,
      src: utils.pageAddress(page, index === selectedIndex ? counts : {}),
      selectedImage: `assets:${icon}_selected.png`,
      image: `assets:${icon}.png`,
    })),
  )

  // The counts are those of the moment at which this page was opened: later ones must not be undone by a further tap.
  const told = new Set([selectedIndex])
  function onTab({ index }: { index: number }) {
    const { badge, counts: names = [] } = kinds[index] ?? {}
    if (!badge || told.has(index)) return
    told.add(index)
    const channel = phone.channel(badge)
    phone.after(1000, () => {
      names.forEach((name, place) => {
        const count = utils.getUrlParam(name)
        if (count) channel.post({ result: { index: String(place + 1), count } })
      })
    })
  }

  return { tabItems, selectedIndex, onTab }
}
