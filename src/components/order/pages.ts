// Titles and sample data of the flight pages. The panel and the tests open the pages with them.
import { RechType } from '#domain/codes/flights'
import { dayFromNow as day } from '#domain/dates'
import type { ChangeSegment, FlightToBook, OfferedCabin } from '#domain/records/flight'
import type { Stored } from '@/between-pages'
import { Leg, OpinionOn, OrderSent, RechForm, RulesOf } from '@/between-pages/codes'
import type { FlightSearch, TappedFlight } from '@/between-pages/flights'
import type { DeepPartial, PagesIn, Samples } from '@/between-pages/samples'

const refundRule = {
  changeRule: '起飞前24小时外免费改期；24小时内收取票面价10%',
  returnRule: '起飞前24小时外收取票面价5%；24小时内收取票面价20%',
}
const flyParams: FlightSearch = {
  params: {
    orgAirportCode: 'PEK',
    dstAirportCode: 'SHA',
    airlineCode: '',
    date: day(1),
    depTime: '',
    direct: '',
    param1: '',
    depTimes: [],
    airlineCodes: [],
  },
  port: { startAirPort: '首都机场', dstAirPort: '虹桥机场' },
  start: '北京',
  dst: '上海',
  type: '',
}
const flight: DeepPartial<TappedFlight & FlightToBook & ChangeSegment> = {
  flightNum: 'XA1303',
  carrier: '东晨',
  dpt: 'PEK',
  arr: 'SHA',
  deptDate: day(1),
  arrDate: day(1),
  dptTime: '08:30',
  arrTime: '10:45',
  dptAirport: '首都机场',
  arriAirport: '虹桥机场',
  dptTerminal: 'T3',
  arrTerminal: 'T2',
  flightTime: '2小时15分',
  stopsNum: 0,
  cabinType: '0',
  planeType: '320',
  flyMode: '320(窄体客机)',
  days: 0,
  meal: true,
  s: '北京',
  e: '上海',
  startCity: '北京',
  destCity: '上海',
}
const cabin: DeepPartial<OfferedCabin> = {
  cabin: 'Y',
  cabinType: '0',
  discount: '7.5折经济舱',
  parPrice: 850,
  settlePrice: 850,
  ...refundRule,
  policyData: { policyType: 'BSP' },
  insurance: [{ type: '1', price: 30, label: '航空意外险', selected: true }],
}
const booked: DeepPartial<FlightToBook> = { ...flight, arf: 50, tof: 0, flightCabins: [cabin], index: 0 }
const segments: DeepPartial<ChangeSegment>[] = [
  { ...flight, cabin: 'Q', planeDiscount: 0.75, parPrice: 850, ext: `PEK.SHA.${day(1)}.XA1303.Q` },
  { ...flight, cabin: 'Y', planeDiscount: 1, parPrice: 1130, ext: `PEK.SHA.${day(1)}.XA1303.Y` },
]
const zhang = { name: '张三', identityNo: '110101199001010011', phone: '13800001001' }
const flightOrder: DeepPartial<Stored['params']> = {
  flight: booked,
  params: {
    pnrInfo: {
      passengers: [zhang],
      insurances: [{ insuranceType: '1' }],
      segments: [{ flightNo: 'XA1303' }],
    },
    overProfDesc: '',
  },
  details: [
    { label: '价格详情', des: '1 成人 ' },
    { label: '成人票', des: '￥850 X 1', money: 850, count: '￥850' },
    { label: '机建+燃油费', des: '(￥50 + ￥0) X 1', money: 50, count: '￥50' },
    { label: '航空意外险', des: '￥30 X 1', money: 30, count: '￥ 30' },
  ],
  total: 930,
  moneytxt: '￥ 930',
  policyType: 'BSP',
  acntDeptName: '市场部',
  accountArr: [],
}

export default {
  'components/order/add-passenger': { title: '新增常用旅客', isUnreached: true },
  'components/order/change-approval': {
    title: '审核改签',
    params: { no: 'C20240201', index: '0', taskId: 'KC20240201-1' },
  },
  'components/order/change-instruction': {
    title: '退改签规则',
    params: { index: RulesOf.fare },
    storage: { refundRule },
  },
  'components/order/check-des': {
    title: '驳回审批意见',
    params: { from: OpinionOn.flight },
    storage: { flyDes: '本次出差可以改乘高铁，请重新比较价格后再提交申请。' },
  },
  'components/order/done': {
    title: '订单提交成功',
    params: { no: 'F20241020', type: OrderSent.flight, page_type: 'fromfly' },
  },
  'components/order/fly-approval': {
    title: '机票订单审批',
    params: { no: 'F20240201', role: '0', index: '0', taskId: 'KF20240201-1' },
  },
  'components/order/fly-change': {
    title: '改签与退票申请',
    params: { no: 'F20241022', type: RechForm.change },
  },
  'components/order/fly-change-detail': {
    title: '改签与退票详情',
    params: { no: 'C20241204', from: 'msg', type: RechType.change },
  },
  'components/order/fly-changeCabin': {
    title: '改签舱位',
    params: { type: Leg.change, stopNum: '0' },
    storage: {
      flightseats: flight,
      flightChange: { passengers: [{ tgqReasons: [{ changeFlightSegmentList: segments }] }] },
    },
  },
  'components/order/fly-changeFlight': {
    title: '改签航班',
    params: { type: Leg.change },
    storage: {
      changeFlyParams: { orderNo: 'F20241022', date: day(1) },
      flyChangeParams: { ...flyParams.params, orderNo: 'F20241022', start: '北京', dst: '上海' },
    },
  },
  'components/order/fly-city': { title: '机票城市', params: { type: 's' } },
  'components/order/fly-detail': {
    title: '航班舱位',
    params: { type: '', stopNum: '0' },
    storage: { flightseats: flight },
  },
  'components/order/fly-guide': { title: '乘机指南' },
  'components/order/fly-order': { title: '机票查询' },
  'components/order/fly-order-apply': {
    title: '填写机票订单',
    params: { index: '0', type: '', stopNum: '0' },
    storage: { flightseats: booked, seatitem: cabin },
  },
  'components/order/fly-refund': { title: '退票申请（示例）', isUnreached: true },
  'components/order/fly-result': {
    title: '航班列表',
    params: { type: '', airportCode: '' },
    storage: { flyParams },
  },
  'components/order/fly-search': { title: '机票预订（示例）', isUnreached: true },
  'components/order/order-confirm': {
    title: '确认机票订单',
    params: { index: '0', type: '', stopNum: '0' },
    storage: { params: flightOrder },
  },
  'components/order/order-detail': { title: '机票订单详情', params: { no: 'F20241020' } },
  'components/order/order-voucher': { title: '报销凭证（示例）', isUnreached: true },
  'components/order/passenger': { title: '常用旅客', isUnreached: true, params: { from: 'hotel' } },
  'components/order/passenger-type': { title: '旅客类型', isUnreached: true },
  'components/order/view-instruction': {
    title: '购票说明',
    isUnreached: true,
    params: { index: RulesOf.fare },
    storage: { refundRule },
  },
} satisfies Samples<PagesIn<'order'>>
