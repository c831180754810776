import { tones } from '@/shared/tones'
import { family, unused } from '@/widgets/gallery/samples'
import TabCell from './tab-cell.vue'
import TabHost from './tab-host.vue'
import Tabbar from './tabbar.vue'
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
/** A tab on its own keeps its height. */
const cell = { title: '处理中', style: { flex: 'none' } }
const icon = (name: string) => ({ image: `assets:${name}.png`, selectedImage: `assets:${name}_selected.png` })

export default family('文字标签页', [
  [WTabbar, { style, tabItems: tabs(['全部', '处理中', '已通过', '已驳回'], (at) => counts[at]!) }],
  [
    TabHost,
    { look: 'w-tabbar-line', style, tabItems: tabs(['险种信息', '险种说明', '保险责任']) },
    'w-tabbar-line',
  ],
  [
    unused(Tabbar),
    {
      tabs: ['order_fly', 'order_hotel', 'order_meal'].map((name, at) => ({
        ...icon(name),
        title: ['机票', '酒店', '餐饮'][at],
        activeTitleColor: tones.active,
        defaultTitleColor: tones.quiet,
        haslabel: at === 1,
        label: 3,
        labelName: name,
      })),
    },
    undefined,
    { tabbarAccept: { target: 'order_hotel', action: 'add' }, tabbarState: { state: 'show' } },
  ],
  [TabCell, { ...cell, kind: 'w-tabitem', ...counts[1] }, 'w-tabitem'],
  [TabCell, { ...cell, kind: 'w-tabbar-lineitem', icon: 'assets:line.png' }, 'w-tabbar-lineitem'],
])
