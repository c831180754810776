import { tones } from '@/shared/tones'
import { family, unused } from '@/widgets/gallery/samples'
import HomeInfo from './home-info.vue'
import HotelDetailList from './hotel-detail-list.vue'
import HotelHeader from './hotel-header.vue'
import HotelListSel from './hotel-list-sel.vue'
import HotelLists from './hotel-lists.vue'
import HotelMultSelect from './hotel-mult-select.vue'
import HotelPre from './hotel-pre.vue'
import HotelRoomList from './hotel-room-list.vue'
import HotelSearchList from './hotel-search-list.vue'
import HotelSortSelect from './hotel-sort-select.vue'
import HotelStar from './hotel-star.vue'
import PriceDetail from './price-detail.vue'
import RoomDetail from './room-detail.vue'
import SampleStay from './sample-stay.vue'
import TopInputBar from './top-input-bar.vue'

const open = { changeState: { show: true } }
const bg = 'assets:1.jpg'
const long = '杭州西溪湿地度假酒店（国际会议中心店）'
const facilities = [
  ['area', '68平米'],
  ['bed', '双床1.35米'],
  ['floor', '12-18层'],
  ['wifi', '免费WiFi'],
  ['cateroty', '可住2人'],
  ['bed', '不可加床'],
  ['wifi', '宽带'],
].map(([icon, text]) => ({ src: `assets:icon_hotel_${icon}.png`, text }))

export default family('酒店', [
  [HotelHeader, { bg: 'assets:01.jpg', name: long, count: 12, showtitle: 'false' }],
  [HotelHeader, { bg: 'assets:02.jpg', showtitle: 'true', hoteltitle: '豪华湖景双床房' }, '房型'],
  [
    HotelDetailList,
    {
      imgsrc: bg,
      title: '标准大床房',
      space: '30平米 大床',
      roompay: '328.00',
      roomleft: '仅剩3间',
      leftcolor: tones.danger,
    },
  ],
  [
    HotelDetailList,
    {
      imgsrc: bg,
      title: '行政豪华湖景双床套房（含双早）',
      space: '68平米 双床1.35米',
      roompay: '1328.00',
      roomleft: '房间充足',
      leftcolor: tones.done,
    },
    '长名称',
  ],
  [
    HomeInfo,
    {
      params: facilities,
      datas: [
        { label: '客房设施:', text: '拖鞋、雨伞、书桌、熨衣设备、欢迎水果、空调、遮光窗帘、手动窗帘' },
        { label: '浴室:', text: '浴缸' },
      ],
    },
  ],
  [HomeInfo, { params: facilities, bgcolor: 'black', tcolor: tones.quiet }, '深色背景'],
  [
    HotelLists,
    {
      hotelsrc: bg,
      hotelname: long,
      hotelpoint: '4.6分',
      hoteltype: '四星',
      hotelprice: '￥1328',
      hoteldistance: '西溪湿地、未来科技城商圈',
      distance: '距您1.2公里',
    },
  ],
  [HotelLists, {}, '默认值'],
  [
    HotelRoomList,
    {
      morning: '含双早（行政酒廊礼遇）不可取消',
      status: '免费取消',
      money: '1328.00',
      premethod: '到店付',
      precolor: tones.payThere,
      index: 0,
      pid: 'P0001',
    },
  ],
  [HotelMultSelect, {}, '品牌、设施和支付方式', open],
  [HotelSortSelect, {}, '排序', { changeState: { show: true, showloc: true } }],
  [TopInputBar, { hoteladdr: '国贸', tabItems: [] }, '关键字'],
  [unused(HotelListSel), {}, '最初的筛选', open],
  [unused(HotelStar), {}, '最初的星级', { changeState: { show: true } }],
  [HotelSearchList],
  [SampleStay, {}, '示例预订'],
  [HotelPre],
  [
    PriceDetail,
    {
      datas: {
        details: [
          { label: '2024-05-01', des: '含早', count: '￥388.00X2' },
          { label: '2024-05-02', des: '含早', count: '￥466.00X2' },
        ],
        ordertype: '到店付',
        money: '1708.00',
        gmoney: '388.00',
        ordertxt: '到店支付',
      },
    },
    '有担保',
    open,
  ],
  [
    RoomDetail,
    {
      name: `${long} 4.8分`,
      imgsrc: bg,
      type: '豪华湖景双床房',
      rule: '免费取消',
      start: '5月1日',
      end: '5月3日',
      count: '共2晚',
      params: facilities,
    },
    '',
    open,
  ],
])
