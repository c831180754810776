// One tab of a tab host. The page makes the records, and page and host both write into them.
import type { TabBadge } from '@/shared'

export interface TabItemRecord extends Partial<TabBadge> {
  /** the tab's place, 0 for the first */
  index: number
  title: string
  /** address of the page that the tab embeds */
  src: string
  /** written by the host: only the selected tab's page is visible */
  visibility?: 'visible' | 'hidden'
  /** the picture drawn now; hosts with two pictures a tab copy one of them here */
  icon?: string
  selectedImage?: string
  image?: string
  titleColor?: string
  backgroundColor?: string
  /** whether a red dot is drawn */
  show?: unknown
}
