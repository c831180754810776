import { family } from './samples'
import TabPage from './tab-page.vue'
import Tabbar from './tabbar.vue'
import WTabbarLine from './w-tabbar-line.vue'
import WTabbar from './w-tabbar.vue'

const style = { height: '300px' }
const tabs = (titles: string[], more: (at: number) => object = () => ({})) =>
  titles.map((title, index) => ({ index, title, src: '', ...more(index) }))

const counts = [
  {},
  { iconShow: true, iconCount: 5, iconWidth: 24 },
  { iconShow: true, iconCount: 42, iconWidth: 36 },
  { iconShow: true, iconCount: 150, iconWidth: 50 },
]
const icon = (name: string) => ({ image: `assets:${name}.png`, selectedImage: `assets:${name}_selected.png` })

export default family('Text tabs and the bar with counts', [
  [WTabbar, { style, tabItems: tabs(['全部', '处理中', '已通过', '已驳回'], (at) => counts[at]!) }],
  [WTabbarLine, { style, tabItems: tabs(['险种信息', '险种说明', '保险责任']) }],
  [
    Tabbar,
    {
      tabs: ['order_fly', 'order_hotel', 'order_meal'].map((name, at) => ({
        ...icon(name),
        title: ['机票', '酒店', '餐饮'][at],
        activeTitleColor: '#13b2ff',
        defaultTitleColor: '#7d7d7d',
        haslabel: at === 1,
        label: 3,
        labelName: name,
      })),
    },
    undefined,
    { tabbarAccept: { target: 'order_hotel', action: 'add' }, tabbarState: { state: 'show' } },
  ],
  [TabPage, {}, 'its strip, which nothing fills'],
])
