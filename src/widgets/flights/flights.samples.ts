import FlyHeader from '@/widgets/bars/fly-header.vue'
import { family, unused } from '@/widgets/gallery/samples'
import BookingNotice from './booking-notice.vue'
import FlightGoHeader from './flight-go-header.vue'
import FlightOneHeader from './flight-one-header.vue'
import FlightThreeHeader from './flight-three-header.vue'
import FlightTwoHeader from './flight-two-header.vue'
import InsuranceRow from './insurance-row.vue'
import { tilesOf } from './insurance-tiles'
import ListFlyItem from './list-fly-item.vue'
import ListOrderItem from './list-order-item.vue'

const ticket = {
  startcity: '北京',
  destcity: '上海',
  duration: '2小时20分',
  starttime: '22:00',
  endtime: '00:20',
  days: 1,
  startplace: '首都机场T2',
  destplace: '虹桥机场T2',
  date: '12-25 星期五',
  flyclass: '经济舱',
  flyno: '示例航空XX5101',
  flytype: '中型机',
  foods: '有餐食',
  margintop: '52',
}
const columns = {
  showdate: 'true',
  startdate: '12-25 周五',
  enddate: '12-26 周六',
  starttime: '22:00',
  endtime: '00:20',
  startplace: '首都机场T2',
  endplace: '虹桥机场T2',
  duration: '2小时20分',
  flyname: '示例航空XX5101',
  flyno: '中型机',
  food: '有餐食',
}
const row = {
  starttime: '08:30',
  startplace: '首都机场T2',
  duration: '2小时15分',
  endtime: '10:45',
  endplace: '虹桥机场T2',
  money: 850,
  discount: '经济舱7.5折',
  flyname: '示例航空XX5101   320(窄体客机)',
}
const products = tilesOf([
  { id: '1', amount: 30, name: '航空意外险', desc: '最高赔付260万元' },
  { id: '6', amount: 20, name: '航空延误险', desc: '延误3小时赔付300元' },
  { id: '7', amount: 40, name: '航空组合险', desc: '意外和延误都有保障' },
])
const far = {
  startcity: '呼和浩特',
  destcity: '西双版纳',
  startplace: '白塔国际机场T1',
  destplace: '嘎洒国际机场T1',
  stopover: '经停',
}

export default family('航班', [
  [FlightTwoHeader, ticket],
  [FlightTwoHeader, { ...ticket, ...far, showbtn: 'true', showchange: true, showrefund: true }, '订单中'],
  [FlightTwoHeader, { ...ticket, showreturn: true, days: 0 }, '去程'],
  [FlightTwoHeader, { ...ticket, showreturn: 'true', isback: 'true', showchild: true }, '返程'],
  [FlightTwoHeader, {}, '加载中'],
  [FlightThreeHeader, { ...ticket, ...far, flytype: '空客A330-300宽体客机' }],
  [unused(FlightGoHeader), ticket],
  [FlightOneHeader, { ...columns, days: 1, stopover: '经停' }],
  [FlightOneHeader, { ...columns, showdate: false, food: '' }, '无日期'],
  [ListFlyItem, { ...row, show: true }],
  [ListFlyItem, { ...row, ...far, endplace: far.destplace, days: 1, money: 12850, share: '共享' }, '经停'],
  [
    ListOrderItem,
    { discount: '7.5折经济舱', price: '￥850', insurance: '￥30 + ', showdis: true, items: products },
  ],
  [ListOrderItem, { discount: '头等舱', price: '￥12850', showrule: 'false' }, '改签'],
  [FlyHeader, { ...columns, paddingtop: '0', error: '85%' }],
  [InsuranceRow, { insurance: { type: '1', label: '航空意外险', price: 30, selected: true }, people: 2 }],
  [BookingNotice, {}],
])
