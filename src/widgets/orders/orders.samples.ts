import { family } from '@/widgets/gallery/samples'
import HotelRoomDetail from '@/widgets/hotels/hotel-room-detail.vue'
import HotelTitleBox from '@/widgets/hotels/hotel-title-box.vue'
import PackageRows from '@/widgets/prices/package-rows.vue'
import PriceFold from '@/widgets/prices/price-fold.vue'
import { priceLine, taxLine } from '@/widgets/prices/price-lines'
import PriceRows from '@/widgets/prices/price-rows.vue'
import ListSimpleItem from './list-simple-item.vue'
import OrderPeople from './order-people.vue'

const stay = {
  name: '青禾酒店（中关村店）',
  arridate: '12月29日',
  deptdate: '1月1日',
  count: '共3晚',
  roomtype: '高级大床房',
  planname: '含双早',
  planrule: '免费取消',
  plangurand: '有担保',
  changetype: '需在12-28日18:00时之前通知变更/取消',
  ordertype: '到店付',
}
const long = {
  name: '杭州西溪湿地度假酒店（国际会议中心店）',
  roomtype: '行政豪华湖景双床套房',
  planname: '提前七天预订特惠价含双早与下午茶',
}

export default family('订单内容', [
  [
    PriceRows,
    { lines: [priceLine('成人票', 815.5, 2, ' X '), taxLine('机建+燃油', [50, 20], 2, ' X ')] },
    '价格明细',
  ],
  [PriceFold, { label: '本次应付金额：', amount: '￥400' }],
  [
    PackageRows,
    {
      after: { total: '￥1580', lines: [priceLine('机票价', 1500, 1), taxLine('机建+燃油', [50, 0], 1)] },
      before: { total: '￥1280', lines: [priceLine('机票价', 1200, 1), taxLine('机建+燃油', [50, 0], 1)] },
      fee: '￥100',
    },
    '改签',
  ],
  [
    OrderPeople,
    {
      label: '乘机人',
      people: [{ name: '张三' }, { name: '孙八', overProf: '1' }],
      over: '孙八超标原因为客户临时改期',
    },
  ],
  [ListSimpleItem, { leftitem: '航空意外险', rightitem: '详情' }],
  [HotelTitleBox, stay, '预订'],
  [HotelTitleBox, { ...stay, ...long, detail: 'true', mtop: 15 }, '订单'],
  [
    HotelRoomDetail,
    {
      title: '高级大床房 不含早',
      paytype: '到店付',
      paydata: '到达预定酒店后，向酒店支付房费，无需在线预付房费',
      quitrule: '入住前一日18:00前可免费取消',
      showMoney: true,
      moneytxt: '459.00',
    },
    '预定须知',
    { changeState: { show: true } },
  ],
])
