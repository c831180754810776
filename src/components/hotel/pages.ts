// Hotels, opened by themselves.
import type { SamplePage } from '@/phone'
import { dayFromNow as day } from '@/shared/utils/dates'

const stay = { arrivalDate: day(1), departureDate: day(3) }
const hotelList = {
  ...stay,
  queryText: '关键字/酒店/地址',
  cityId: '0101',
  invoiceMode: 'Hotel',
  starRate: '',
  label: '价格/星级',
  pageIndex: 1,
  pageSize: 10,
  city: '北京',
}
const roomPictures = {
  roomId: '0001',
  count: 2,
  cover: 'assets:hotel.png',
  name: '高级大床房',
  devices: [{ src: 'assets:icon_hotel_area.png', text: '25平米' }],
  imgs: [
    { size: 7, value: 'assets:hotel.png' },
    { size: 7, value: 'assets:hotel.png' },
  ],
}

export default {
  'components/hotel/business-zone': {
    title: '热门商圈',
    query: 'city=0101&status=0',
    storage: { hotelList },
  },
  'components/hotel/hotel-city': { title: '酒店城市' },
  'components/hotel/hotel-comfirm-info': { title: '确认信息', query: 'cityId=0101' },
  'components/hotel/hotel-confirm': { title: '预订酒店', query: 'planid=P0002&roomid=0001' },
  'components/hotel/hotel-detail': {
    title: '酒店详情',
    query: 'cityId=0101',
    storage: { hotelList, hotelDetail: { ...stay, hotelIds: '10101001', options: '1,2,4' } },
  },
  'components/hotel/hotel-image': {
    title: '酒店图片',
    storage: {
      hotelImages: {
        hotelName: '示例酒店',
        imgTypes: [{ type: 8, name: '客房', count: 2, items: [roomPictures] }],
      },
    },
  },
  'components/hotel/hotel-img-detail': {
    title: '酒店大图',
    query: 'type=8',
    storage: { hotelImgDetailXML: roomPictures },
  },
  'components/hotel/hotel-index': { title: '酒店查询' },
  'components/hotel/hotel-info': {
    title: '酒店信息',
    query: 'hotelid=10101001',
    storage: { bookRules: { bookRules: '入住需出示身份证。', pos: [116.46, 39.92] } },
  },
  'components/hotel/hotel-preview': { title: '预订酒店（示例）' },
  'components/hotel/hotel-search': {
    title: '酒店关键字',
    query: 'city=0101&searchParam=',
    storage: { hotelList },
  },
  'components/hotel/order-approval': {
    title: '酒店订单审批',
    query: 'no=H20240201&from=1&index=0&taskId=KH20240201-1',
  },
  'components/hotel/order-detail': { title: '酒店订单详情', query: 'no=H20241001&from=4' },
  'components/hotel/room-hotel': { title: '房型价格', query: 'roomid=0001' },
  'components/hotel/sel-hotel': { title: '选择酒店', query: 'ol=&oh=', storage: { hotelList } },
  'components/hotel/theme-list': { title: '热门品牌', query: 'status=1&city=0101', storage: { hotelList } },
} satisfies Record<string, SamplePage>
