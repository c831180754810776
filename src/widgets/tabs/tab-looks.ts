// The colours and layouts for the tabs of the widget `tab-host`. The attribute `look` of `tab-host` selects one of them
// by its name, such as "top-bar".
import { backgrounds, footTabs, tones } from '@/shared/tones'

/** The layout of a single tab: a CSS class of the widget `tab-cell`. */
export type TabKind =
  'wx-tabitem' | 'bottom-baritem' | 'top-bar-item' | 'img-bar-item' | 'w-tabitem' | 'w-tabbar-lineitem'

interface TabStyle {
  titleColor?: string
  backgroundColor?: string
  /** the picture of the line below the title, "" for no line */
  icon?: string
}

interface HostLook {
  tab: TabKind
  /** true shows the tabs below the pages, false (the default) above the pages */
  below?: boolean
  /**
   * whether tabs have a picture: `selectedImage` for the selected tab, `image` for the others. Tabs with
   * the layout `top-bar-item` don't show it.
   */
  pictures?: boolean
  selected: TabStyle
  other: TabStyle
  /** the default title colour, for tabs that don't set `titleColor` */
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

/** Returns the colours and the layout of the tabs. `host` is the attribute `look` of `tab-host`. */
export const lookOf = (host: HostName): HostLook => hostLooks[host]
