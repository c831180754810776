import { reactive } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type TabBadge } from '@/shared'
import type { PageLink, ParameterName } from '@/shared/tables'
import type { TabItemRecord } from './tabs'
import { useBadges, type BadgeChannel } from './use-badges'

/**
 * The tabs of a host with a page for each. Some tabs have a badge: `counts` names the parameter with its first
 * count by the tab's place; afterwards the counts arrive on the channel, anew whenever the host is looked at.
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
    const heard: Record<string, number> = {}
    phone.channel(channel).listen(({ data: { result } }) => {
      if (!result || !Object.keys(counts).includes(result.index)) return
      const { index, count, asked = performance.now() } = result
      // An older count that comes last would stay.
      if (asked < (heard[index] ?? 0)) return
      heard[index] = asked
      setCount(index, count)
    })
    phone.onAppear(useBadges(channel))
  }
  return items
}
