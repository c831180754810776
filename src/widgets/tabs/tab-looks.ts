// The colours and the layout of the tabs in each tab host. Apart from that, all tab hosts work in the same way: see
// `tab-host`.
import { backgrounds, footTabs, tones } from '@/shared/tones'

/** the kinds of tabs that `tab-cell` can show */
export type TabKind =
  'wx-tabitem' | 'bottom-baritem' | 'top-bar-item' | 'img-bar-item' | 'w-tabitem' | 'w-tabbar-lineitem'

/**
 * The fields that a tab host writes into a tab's record when the tab is selected or deselected. `icon` is missing if
 * each tab has pictures of its own (`HostLook.pictures`).
 */
interface TabStyle {
  titleColor?: string
  backgroundColor?: string
  icon?: string
}

interface HostLook {
  tab: TabKind
  /** whether the row of tabs is below the pages; by default it is above them */
  below?: boolean
  /** whether each tab has two pictures: it shows `selectedImage` while it is selected, and `image` otherwise */
  pictures?: boolean
  /** the style of the selected tab */
  selected: TabStyle
  /** the style of the tabs that aren't selected */
  other: TabStyle
  /** the title colour of tabs whose record has no `titleColor` */
  titleColor?: string
}

const blue = { selected: { titleColor: tones.active }, other: { titleColor: tones.quiet } }

const hostLooks = {
  'wx-tabbar': {
    tab: 'wx-tabitem',
    below: true,
    selected: { backgroundColor: footTabs.roleOpen },
    other: { backgroundColor: footTabs.role },
    titleColor: 'white',
  },
  'bottom-bar': {
    tab: 'wx-tabitem',
    below: true,
    pictures: true,
    selected: { titleColor: footTabs.mainOpen, backgroundColor: 'white' },
    other: { titleColor: footTabs.main, backgroundColor: 'white' },
  },
  'top-bar': {
    tab: 'top-bar-item',
    pictures: true,
    selected: { titleColor: tones.save },
    other: { titleColor: tones.over },
  },
  'img-bar': { tab: 'img-bar-item', pictures: true, ...blue },
  'w-tabbar': { tab: 'w-tabitem', ...blue },
  'w-tabbar-line': {
    tab: 'w-tabbar-lineitem',
    selected: { ...blue.selected, icon: 'assets:line.png' },
    other: { ...blue.other, icon: '' },
  },
  'top-input-bar': {
    tab: 'top-bar-item',
    pictures: true,
    selected: { titleColor: tones.open, backgroundColor: 'white' },
    other: { titleColor: tones.plain, backgroundColor: backgrounds.closedTab },
  },
} satisfies Record<string, HostLook>
export type HostName = keyof typeof hostLooks

/** Returns the colours and the layout of the tabs in one tab host, for the widget `tab-host`. */
export const lookOf = (host: HostName): HostLook => hostLooks[host]
