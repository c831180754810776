import { digitPictures } from '@/composables/screen/use-count-down'
import { tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import ListApprovalChild from './list-approval-child.vue'
import ListApprovalDone from './list-approval-done.vue'
import ListFlyOrder from './list-fly-order.vue'
import ListInsItem from './list-ins-item.vue'
import ListLoanApplyItem from './list-loan-apply-item.vue'
import ListMyOrder from './list-my-order.vue'
import ListSearch from './list-search.vue'

const approval = { statusimg: 'assets:status_sp.png', statustxt: '审批中' }
const rejected = { statusimg: 'assets:status_bh.png', statustxt: '已驳回', statuscolor: tones.danger }
const done = { statusimg: 'assets:status_check.png', statustxt: '已支付', statuscolor: tones.done }
const task = {
  img: 'assets:consume_fly.png',
  name: '张三',
  showfly: true,
  start: '北京',
  end: '上海',
  label: '飞机消费',
  date: '2026-12-05',
  money: '￥1250.00',
  moneycolor: tones.money,
}

export default family('订单与申请卡片', [
  [
    ListSearch,
    {
      ...approval,
      icon: 'assets:st_bx.png',
      date: '2026-12-05',
      label: '实报金额',
      money: '320.00',
      number: 'BX20261205000012',
      index: 0,
      showcancel: true,
    },
  ],
  [
    ListSearch,
    {
      ...rejected,
      icon: 'assets:st_cc.png',
      date: '2026-12-05',
      purpose: '参加华东区域年度供应商大会并拜访三家重点客户，洽谈明年的合作',
      moneycolor: tones.quiet,
      number: 'CC20261205000007',
      index: 1,
      showcancel: true,
      showagain: true,
    },
    '长事由',
  ],
  [
    ListSearch,
    {
      icon: 'assets:st_jk.png',
      date: '2026-12-05',
      label: '借款金额：',
      money: '2000.00',
      number: 'JK20261205000003',
      showfooterright: '0',
      statustxt: '待还款',
    },
    '无按钮',
  ],
  [ListSearch, { date: '2026-12-05', showcancel: 'false', showagain: true, showconfirm: true }, '全部按钮'],
  [
    ListFlyOrder,
    {
      ...approval,
      liantuorderno: 'LT8820261205',
      date: '2026-12-05 10:21',
      label: '北京首都-上海虹桥',
      showfly: 'true',
      comment: '示例航空XX5101',
      number: '￥1250.00',
      orderno: 'F20261205000031',
      showcancel: true,
    },
  ],
  [
    ListMyOrder,
    {
      ...approval,
      date: '2026-12-05 10:21',
      label: '杭州西溪湿地度假酒店（国际会议中心店）',
      showhotel: 'true',
      comment: '共2晚',
      number: '￥860.00',
      orderno: 'H20261205000018',
      showcancel: true,
    },
  ],
  [
    ListMyOrder,
    {
      ...done,
      date: '2026-12-05 12:40',
      label: '湘味小馆',
      showhotel: 'true',
      number: '￥68.00',
      orderno: 'M20261205000018',
      tone: 'active',
      showorder: 'true',
    },
    '带订单号',
  ],
  [
    ListInsItem,
    {
      ...done,
      statustxt: '已承保',
      orderno: 'P2026120500001822',
      date: '2026-12-05',
      label: '航空意外险',
      flight: 'XX5101 北京-上海',
      name: '张三',
      number: '30.0',
      showconfirm: true,
      tone: 'quiet',
    },
  ],
  [
    ListLoanApplyItem,
    {
      statusimg: 'assets:status_hk.png',
      statustxt: '待还款',
      orderno: 'JK20261205000003',
      date: '2026-12-05',
      label: '￥2000.00',
      repaymentdate: '2027-01-05',
    },
  ],
  [
    ListApprovalChild,
    { ...task, ...digitPictures({ show: true, ms: 2, me: 9, ss: 5, se: 8 }), rightshow: true },
  ],
  [ListApprovalDone, { ...task, exttra: '改签', status: '审批中', statuscolor: tones.active }],
])
