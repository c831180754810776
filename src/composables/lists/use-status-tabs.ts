import { reactive } from 'vue'
import { usePhone } from '@/phone'
import type { PageLink, ParameterName } from '@/between-pages'
import { useShared, type TabBadge } from '@/shared'
import type { TabItemRecord } from './tabs'
import { useBadges, type BadgeChannel } from './use-badges'

/**
 * Returns the tabs of a tab host as a reactive array, for the attribute `tabItems` of a widget such as `w-tabbar`.
 * `tabs` has the title of each tab, and a link to the page that it embeds.
 *
 * `counts` says which tabs have a badge with a count. `{ '1': 'count' }` gives the second tab a badge, and its initial
 * count is in the page parameter `count`. Pass a `channel` to load the counts again each time the host appears. Other
 * pages can also post new counts on this channel.
 */
export function useStatusTabs(
  tabs: [title: string, page: PageLink][],
  channel?: BadgeChannel,
  counts: Record<string, ParameterName> = {},
) {
  const { business, utils } = useShared()
  const items = reactive(
    tabs.map(([title, [page, parameters]], index): TabItemRecord & TabBadge => ({
      index,
      title,
      src: utils.pageAddress(page, parameters),
      iconWidth: 0,
      iconShow: '',
      iconCount: 0,
    })),
  )
  const setCount = (index: string, count: number | string) => business.initCount(Number(index), count, items)

  for (const [index, parameter] of Object.entries(counts)) setCount(index, utils.getUrlParam(parameter))
  if (channel) {
    const phone = usePhone()
    /** when the count in each tab's badge was requested, by the tab's index */
    const requestTimes: Record<string, number> = {}
    phone.channel(channel).listen(({ data: { result } }) => {
      if (!result || !Object.keys(counts).includes(result.index)) return
      const { index, count, requestedAt = performance.now() } = result
      // The host and its embedded pages all post counts. An older count may arrive last, and must not replace a newer
      // one.
      if (requestedAt < (requestTimes[index] ?? 0)) return
      requestTimes[index] = requestedAt
      setCount(index, count)
    })
    phone.onAppear(useBadges(channel))
  }
  return items
}
