import { directionColours, tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import ConsumeHeader from './consume-header.vue'
import CountHeader from './count-header.vue'
import FlyNavheader from './fly-navheader.vue'
import NavHeader from './nav-header.vue'
import WNavbar from './w-navbar.vue'

const left = 'assets:top-back.png'
const flight = { left, from: '北京', to: '上海', fromcolor: tones.plain, tocolor: tones.plain }
const long = '杭州西溪湿地度假酒店（国际会议中心店）预订须知与退改规则'

export default family('标题栏', [
  [NavHeader, { title: '申请详情', left }],
  [NavHeader, { title: '报销详情', left, righttext: '下载报销单', tone: 'active' }],
  [NavHeader, { title: '常用联系人', left, right: 'assets:plus-bill-black.png' }],
  [NavHeader, { title: long, left }, '长标题'],
  [NavHeader, { title: long, left, righttext: '下载报销单', tone: 'active' }, '长标题，有按钮'],
  [NavHeader, { leftShow: 'false' }, '默认值'],
  [WNavbar, { title: '新增消费', left, showtext: true, righttext: '保存' }],
  [WNavbar, { title: long, left, tabbackground: 'var(--tint)' }, '长标题，自定底色'],
  [
    FlyNavheader,
    {
      ...flight,
      label: '去程',
      flycolor: directionColours.there.color,
      flyicon: 'assets:fly_icon_blue.png',
      showbar: 'true',
    },
    '会关闭页面',
  ],
  [
    FlyNavheader,
    { ...flight, from: '呼和浩特', to: '西双版纳', flyicon: 'assets:fly_icon_blue.png' },
    '无标签',
  ],
  [
    CountHeader,
    {
      title: '机票订单详情',
      left,
      rightshow: true,
      ms: 'assets:gray_00.png',
      me: 'assets:gray_09.png',
      ss: 'assets:red_01.png',
      se: 'assets:red_00.png',
    },
  ],
  [CountHeader, { title: '酒店订单详情', left, rightshow: false }, '已超时'],
  [ConsumeHeader, { title: '消费记录', left: 'assets:top_back.png' }],
])
