import { reactive } from 'vue'
import { units } from '@/phone'
import BottomBar from './bottom-bar.vue'
import ImgBar from './img-bar.vue'
import { family } from './samples'
import type { TabItemRecord } from './tabs'
import TopBar from './top-bar.vue'
import WxTabbar from './wx-tabbar.vue'

const style = { flex: 'none', height: units(560) }

/** Tabs that embed small widgets, which are pages too. */
const tabs = (titles: string[], more: (at: number) => Partial<TabItemRecord> = () => ({})) =>
  reactive(
    titles.map((title, index): TabItemRecord => {
      const src = ['components/common/list-item-loan', 'components/common/qz-input'][index % 2]!
      return { index, title, src, ...more(index) }
    }),
  )
const pictures = (names: string[], selected: string, other: string) => (at: number) => ({
  selectedImage: `assets:${names[at]}${selected}.png`,
  image: `assets:${names[at]}${other}.png`,
})

export default family('Tab hosts', [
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
    WxTabbar,
    {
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
])
