import { toRem } from '@/phone'
import type { TabItemRecord } from '@/composables/lists/tabs'
import ImgBar from '@/widgets/bars/img-bar.vue'
import TopBar from '@/widgets/bars/top-bar.vue'
import { family } from '@/widgets/gallery/samples'
import BottomBar from './bottom-bar.vue'
import TabCell from './tab-cell.vue'
import TabHost from './tab-host.vue'

const style = { flex: 'none', height: toRem(560) }

/** Tabs that embed the smallest of all pages. */
const tabs = (titles: string[], more: (at: number) => Partial<TabItemRecord> = () => ({})) =>
  titles.map((title, index): TabItemRecord => ({
    index,
    title,
    src: 'components/common/qz-input',
    ...more(index),
  }))
const pictures = (names: string[], selected: string, other: string) => (at: number) => ({
  selectedImage: `assets:${names[at]}${selected}.png`,
  image: `assets:${names[at]}${other}.png`,
})

/** A tab on its own keeps its height. */
const cell = { title: '我的', style: { flex: 'none' } }

export default family('标签页容器', [
  [
    BottomBar,
    {
      style,
      tabItems: tabs(['公务', '管理', '我的'], (at) => ({
        ...pictures(['Tab_business', 'Tab_manager', 'Tab_mine'], '_select', '_unselect')(at),
        show: at === 1,
      })),
    },
  ],
  [
    TabHost,
    {
      look: 'wx-tabbar',
      style,
      tabItems: tabs(['首页', '报销', '审批', '消息', '我的'], (at) => ({
        icon: `assets:${['main', 'expense', 'appr', 'msg', 'my'][at]}.png`,
      })),
    },
  ],
  [
    TopBar,
    {
      style,
      navtitle: '我的审批',
      left: 'assets:top-back.png',
      right_icon_show: true,
      tabItems: tabs(['待审批', '已审批']),
    },
  ],
  [
    ImgBar,
    {
      style,
      navtitle: '我的订单',
      left: 'assets:top-back.png',
      selectedIndex: '1',
      tabItems: tabs(
        ['机票', '酒店', '餐饮', '保险'],
        pictures(['order_fly', 'order_hotel', 'order_meal', 'order_ins'], '_selected', ''),
      ),
    },
  ],
  [TabCell, { ...cell, kind: 'wx-tabitem', icon: 'assets:Tab_mine_select.png', show: true }, 'wx-tabitem'],
  [TabCell, { ...cell, kind: 'bottom-baritem', icon: 'assets:order_fly.png' }, 'bottom-baritem'],
  [TabCell, cell, 'top-bar-item'],
  [TabCell, { ...cell, kind: 'img-bar-item', icon: 'assets:order_fly.png' }, 'img-bar-item'],
])
