import type { TabBadge } from '@/shared'

/**
 * One tab of a page with tabs. The page creates these records, and changes them to update a badge. The widget
 * `tab-host` changes them when the user selects a tab.
 */
export interface TabItemRecord extends Partial<TabBadge> {
  index: number
  title: string
  /** address of the page that the tab embeds */
  src: string
  /** "visible" for the page of the selected tab, "hidden" for the others. The widget `tab-host` sets this field. */
  visibility?: 'visible' | 'hidden'
  /** the picture that the tab shows now. The widget `tab-host` sets this field. */
  icon?: string
  selectedImage?: string
  image?: string
  titleColor?: string
  backgroundColor?: string
  /** whether the tab has a red dot */
  show?: unknown
}
