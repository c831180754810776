import type { TabBadge } from '@/shared'

/**
 * One tab of a tab host. The page creates these records, and changes them to update a badge. The host changes them when
 * the user selects a tab.
 */
export interface TabItemRecord extends Partial<TabBadge> {
  /** 0 for the first tab */
  index: number
  title: string
  /** address of the page that the tab embeds */
  src: string
  /** "visible" for the page of the selected tab, "hidden" for the others. The tab host sets this field. */
  visibility?: 'visible' | 'hidden'
  /**
   * the picture that the tab shows now. Some tab hosts show another picture while the tab is selected: they set this
   * field to `selectedImage` or `image`.
   */
  icon?: string
  selectedImage?: string
  image?: string
  titleColor?: string
  backgroundColor?: string
  /** whether the tab has a red dot */
  show?: unknown
}
