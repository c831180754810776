// How the tab hosts look. They work alike: a host is told by its name here.
import { backgrounds, footTabs, tones } from '@/shared/tones'

/** The tabs that `tab-cell` can draw. */
export type TabKind =
  'wx-tabitem' | 'bottom-baritem' | 'top-bar-item' | 'img-bar-item' | 'w-tabitem' | 'w-tabbar-lineitem'

/** What a tab's record gets: of these, `icon` only where its own pictures don't change. */
interface Colours {
  titleColor?: string
  backgroundColor?: string
  icon?: string
}

interface HostLook {
  tab: TabKind
  /** the row lies beneath the pages */
  below?: boolean
  /** each tab has a picture for when it is selected, and another one */
  pictures?: boolean
  selected: Colours
  other: Colours
  /** for tabs without a colour of their own */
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

export const lookOf = (host: HostName): HostLook => hostLooks[host]
