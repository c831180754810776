import { CostKind } from '#domain/codes/lines'
import { backgrounds } from '@/shared/tones'
import ListItemApply from '@/widgets/cards/list-item-apply.vue'
import { family, unused } from '@/widgets/gallery/samples'
import AddXf from './add-xf.vue'
import ConsumeMultiSelect from './consume-multi-select.vue'
import ListCheckItem from './list-check-item.vue'
import ListConsumeItem from './list-consume-item.vue'
import PayerSums from './payer-sums.vue'
import TravelAllowanceList from './travel-allowance-list.vue'

const company = { paytypename: '公司支付', tone: 'companyPaid' }
const own = { paytypename: '个人支付', tone: 'selfPaid' }
const record = { showimg: true, imgsrc: 'assets:check_normal.png', no: 0, lineid: 'L1', mdate: '202612' }
const stay = {
  ...record,
  ...company,
  itemicon: 'assets:consume_hotel.png',
  itemtype: '住宿',
  itemfly: 'assets:live_b.png',
  date: '2026-12-05 至 2026-12-07',
  count: 2,
  title: '杭州西溪湿地度假酒店（国际会议中心店）',
  name: '张三 李四 ',
  money: '12860.00',
  showdepart: true,
  departmentname: '···华东销售部',
}
const flight = {
  ...record,
  ...own,
  itemicon: 'assets:consume_fly.png',
  itemtype: '机票',
  itemfly: 'assets:forth_b.png',
  date: '2026-12-05 08:30',
  title: '北京-上海',
  name: '张三 ',
  money: '1250.00',
}
const line = {
  height: '100',
  imgwidth: '52',
  trip: 'assets:forth_s.png',
  linetype: '公司',
  tone: 'companyLine',
  date: '2026-12-05 周六',
  triptype: '机票',
  amount: '1250.00',
  place: '北京-上海',
}
const ownLine = { ...line, linetype: '个人', tone: 'ownLine' }
const removable = {
  rightwidth: '100',
  showimg: 'true',
  imgsrc: 'assets:fly_delete.png',
  rightimg: '24',
  imgheight: '24',
}
const allowance = {
  username: '张三',
  startdate: '2026-12-05 08:00',
  enddate: '2026-12-07 20:00',
  travelallewandays: '共3天',
  travelallewanamount: '￥300.00',
  realtravelallewanamount: '￥280.00',
}

export default family('消费与报销', [
  [ListConsumeItem, stay],
  [ListConsumeItem, { ...flight, imgsrc: 'assets:item_checked.png', showfill: true }, '待补填'],
  [
    ListConsumeItem,
    { ...flight, itembackground: backgrounds.delegated, borderwidth: 4, bordercolor: backgrounds.noted },
    '同事转交',
  ],
  [ListConsumeItem, { ...flight, opacityvalue: 0.5, date: '— — - — —', money: '-' }, '系统待填'],
  [
    ListConsumeItem,
    { ...stay, showdelete: true, delsrc: 'assets:icon_delete_selected.png', left: 82 },
    '删除状态',
  ],
  [ListCheckItem, { ...line, ...removable, no: 0, twidth: 300 }],
  [
    ListCheckItem,
    {
      ...ownLine,
      ...removable,
      triptype: '业务招待费',
      amount: '12800.50',
      retinues: '张三 李四 王五 ',
      no: 1,
    },
  ],
  [
    ListCheckItem,
    {
      ...ownLine,
      trip: 'assets:live_s.png',
      date: '2026-12-05 共2晚',
      triptype: '住宿',
      place: '上海市',
      retinues: '张三 李四 ',
      width: '204',
    },
    '只读',
  ],
  [ListItemApply, { item3: 'JK20261205000003', right: 2000, index: 0 }],
  [TravelAllowanceList, allowance],
  [
    TravelAllowanceList,
    { ...allowance, startdateshow: false, travelallewandays: '缺失', redcolor: 'cE20202' },
    '缺少开始时间',
  ],
  [TravelAllowanceList, { ...allowance, rightshow: false, travelallewanamount: '￥12300.00' }, '只读'],
  [
    ConsumeMultiSelect,
    {},
    '消费记录筛选',
    {
      changeState: {
        show: true,
        flights: [
          { code: CostKind.flight, name: '飞机票' },
          { code: CostKind.meal, name: '餐饮费' },
        ],
      },
    },
  ],
  [PayerSums, { personal: 1250, company: 2100 }],
  [unused(AddXf), {}, '单行录入'],
])
