// Titles and sample data of the hotel pages. The panel and the tests open the pages with them.
import { dayFromNow as day } from '#domain/dates'
import type { RatePlan } from '#domain/records/hotel'
import type { Stored } from '@/between-pages'
import { StayApproval } from '@/between-pages/codes'
import type { HotelToBook, PlanTexts } from '@/between-pages/hotels'
import type { DeepPartial, PagesIn, Samples } from '@/between-pages/samples'

const stay = { arrivalDate: day(1), departureDate: day(3) }
const hotelList: Stored['hotelList'] = {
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
const roomPictures: Stored['hotelImgDetailXML'] = {
  roomId: '0001',
  count: 2,
  cover: 'assets:hotel_bg.png',
  name: '高级大床房',
  devices: [{ src: 'assets:icon_hotel_area.png', text: '25平米' }],
  imgs: [
    { size: 7, value: 'assets:hotel_bg.png' },
    { size: 7, value: 'assets:hotel_bg.png' },
  ],
}

const plan: DeepPartial<RatePlan & PlanTexts> = {
  ratePlanId: 'P0002',
  ratePlanName: '含早',
  paymentType: 'SelfPay',
  guaranteeRuleIds: 'G1',
  averageRate: 419,
  totalRate: 838,
  nightlyRates: [1, 2].map((later) => ({ date: day(later), member: 419, breakfastCount: 1 })),
  rule: '订单一经预订成功，不可变更/取消，如未入住将扣除第一晚房费作为违约金',
  plantype: '不可取消',
  premethod: '到店付',
}
const asked = { ...stay, hotelIds: '10101001', options: '1,2,4', cityId: '0101' }
const hotelToBook = {
  asked,
  hotelId: '10101001',
  detail: { hotelName: '示例酒店', review: { score: '4.8分' } },
  rooms: [{ roomId: '0001', name: '高级大床房', imageUrl: 'assets:hotel_bg.png', ratePlans: [plan] }],
  guaranteeRules: [{ guranteeRuleId: 'G1', changeRule: 'NoChange', guaranteeType: 'FirstNightCost' }],
  params: roomPictures.devices,
} satisfies DeepPartial<HotelToBook>
const hotelRate = {
  ...hotelToBook,
  rooms: hotelToBook.rooms.map((room) => ({ ...room, roomDes: room.name, area: 25, bedType: '大床1.8米' })),
} satisfies DeepPartial<Stored['hotelRate']>
const hotelConfirmInfo: DeepPartial<Stored['hotelConfirmInfo']> = {
  orderParams: {
    hotelId: '10101001',
    latestArrivalTime: `${day(1)} 18:00`,
    contact: { name: '差旅服务台', mobile: '13800009999' },
  },
  dataResult: {
    hotelName: '示例酒店',
    arrivalDate: '5月1日',
    departureDate: '5月3日',
    count: '共2晚',
    roomType: '高级大床房',
    planname: plan.ratePlanName,
    planRule: plan.plantype,
    plangurand: '有担保',
    changeType: plan.rule,
    orderType: plan.premethod,
    roomcount: 1,
  },
  passengers: [{ name: '示例住客', phone: '13800000000' }],
  priceDetail: { details: [], money: '838.00', gmoney: '419.00', ordertxt: '到店支付' },
  acntDeptName: '',
  accountArr: [],
}

export default {
  'components/hotel/business-zone': {
    title: '热门商圈',
    params: { city: '0101', status: '0' },
    storage: { hotelList },
  },
  'components/hotel/hotel-city': { title: '酒店城市' },
  'components/hotel/hotel-comfirm-info': {
    title: '确认信息',
    params: { cityId: '0101' },
    storage: { hotelConfirmInfo },
  },
  'components/hotel/hotel-confirm': {
    title: '预订酒店',
    params: { planid: 'P0002', roomid: '0001' },
    storage: { hotelDetail: hotelToBook },
  },
  'components/hotel/hotel-detail': {
    title: '酒店详情',
    params: { cityId: '0101' },
    storage: { hotelList, hotelDetail: asked },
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
    params: { type: 8 },
    storage: { hotelImgDetailXML: roomPictures },
  },
  'components/hotel/hotel-index': { title: '酒店查询' },
  'components/hotel/hotel-info': {
    title: '酒店信息',
    params: { hotelid: '10101001' },
    storage: { bookRules: { bookRules: '入住需出示身份证。', pos: [116.46, 39.92] } },
  },
  'components/hotel/hotel-preview': { title: '预订酒店（示例）', isUnreached: true },
  'components/hotel/hotel-search': {
    title: '酒店关键字',
    params: { city: '0101', searchParam: '' },
    storage: { hotelList },
  },
  'components/hotel/order-approval': {
    title: '酒店订单审批',
    params: { no: 'H20240201', from: StayApproval.open, index: '0', taskId: 'KH20240201-1' },
  },
  'components/hotel/order-detail': { title: '酒店订单详情', params: { no: 'H20241001', from: '4' } },
  'components/hotel/room-hotel': {
    title: '房型价格',
    params: { roomid: '0001' },
    storage: { hotelRate },
  },
  'components/hotel/sel-hotel': { title: '选择酒店', params: { ol: '', oh: '' }, storage: { hotelList } },
  'components/hotel/theme-list': {
    title: '热门品牌',
    params: { status: '1', city: '0101' },
    storage: { hotelList },
  },
} satisfies Samples<PagesIn<'hotel'>>
