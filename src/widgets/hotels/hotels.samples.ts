import HomeInfo from './home-info.vue'
import HotelDetailList from './hotel-detail-list.vue'
import HotelHeader from './hotel-header.vue'
import HotelLists from './hotel-lists.vue'
import { family } from '@/widgets/gallery/samples'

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
      leftcolor: '#fa4e4e',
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
      leftcolor: '#3dc26c',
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
  [HomeInfo, { params: facilities, bgcolor: '#000', tcolor: '#7d7d7d' }, '深色背景'],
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
])
