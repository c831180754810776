// The looks of the tab hosts, by the host's name. All hosts work in the same way.
import { backgrounds, footTabs, tones } from '@/shared/tones'

/** the kinds of tabs that `tab-cell` can show */
export type TabKind =
  'wx-tabitem' | 'bottom-baritem' | 'top-bar-item' | 'img-bar-item' | 'w-tabitem' | 'w-tabbar-lineitem'

/** The fields that a host sets in the record of a tab. Looks with `pictures` have no `icon` here. */
interface Colours {
  titleColor?: string
  backgroundColor?: string
  icon?: string
}

interface HostLook {
  tab: TabKind
  /** the row of tabs is below the pages */
  below?: boolean
  /** each tab has two pictures: `selectedImage` while it is selected, `image` otherwise */
  pictures?: boolean
  selected: Colours
  other: Colours
  /** the colour of titles whose tab has none */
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

/** Returns how a tab host looks: the kind, place and colours of its tabs. */
export const lookOf = (host: HostName): HostLook => hostLooks[host]
