import ListApproval from '@/widgets/cards/list-approval.vue'
import ListCardItem from '@/widgets/cards/list-card-item.vue'
import ListItemMsg from '@/widgets/cards/list-item-msg.vue'
import ListTravelItem from '@/widgets/claims/list-travel-item.vue'
import { family, unused } from '@/widgets/gallery/samples'
import ListCompanyItem from './list-company-item.vue'
import ListItemBg from './list-item-bg.vue'
import ListItem from './list-item.vue'
import ListTransItem from './list-trans-item.vue'

const trip = { icon: 'assets:forth_s.png', date: '2026-12-25', type: '飞机', travel: '北京-上海' }

export default family('消息、行程与抬头', [
  [ListItemMsg, { msgtitle: '审批通知', msg: '您的申请已通过', msgtime: '2026-12-23 10:00:00' }],
  [
    ListItemMsg,
    {
      unread: false,
      msgtitle: '机票订单',
      msg: '您预订的12月25日北京首都至上海虹桥的航班XX5101已经出票，请提前两小时到达机场办理登机手续，并携带订票时使用的有效证件，祝您旅途愉快。',
      msgtime: '2026-12-22 18:30:00',
    },
    '已读，长内容',
  ],
  [ListTransItem, { label: '酒店预订', money: '-328.00', date: '2026-12-23 10:00:00' }],
  [
    ListTransItem,
    { label: '额度调整', des: '四季度', money: '+1000.00', count: '3笔', date: '2026-12-23 10:00:00' },
  ],
  [ListTravelItem, { ...trip, showdelete: 'true', index: 0, tripid: 'T1' }],
  [
    ListTravelItem,
    { ...trip, icon: 'assets:back_s.png', travel: '克孜勒苏柯尔克孜自治州-西双版纳傣族自治州' },
  ],
  [ListCardItem, { name: '示例科技（上海）有限公司', number: '6222000000000000' }],
  [ListCompanyItem, { label: '纳税人识别号', name: '91310000MA1FL0XX3K', line: 'assets:no_line.png' }],
  [ListCompanyItem, { label: '开户行名称', name: '示例银行上海分行' }, '无下划线'],
  [
    unused(ListApproval),
    {
      bg: 'assets:my_bg.png',
      date: '12-23',
      type: '借款',
      name: '张三',
      show: true,
      money: '￥2000.00',
      status: '审批中',
    },
  ],
  [unused(ListItemBg), { lefttop: '2026-12-23', leftdown: '北京-上海', show: true, right: '￥1250.00' }],
  [unused(ListItem), {}],
])
