import BillListItem from '@/widgets/cards/bill-list-item.vue'
import CardMsgItem from '@/widgets/cards/card-msg-item.vue'
import ListItemLoan from '@/widgets/cards/list-item-loan.vue'
import InputBox from '@/widgets/fields/input-box.vue'
import ListSimpleCheck from '@/widgets/fields/list-simple-check.vue'
import MineInfoInputCell from '@/widgets/fields/mine-info-input-cell.vue'
import { family, unused } from '@/widgets/gallery/samples'
import CardListItem from './card-list-item.vue'
import ContentList from './content-list.vue'
import ItemAttr from './item-attr.vue'
import LabelText from './label-text.vue'
import MultiLabel from './multi-label.vue'

const long = '上海市浦东新区世纪大道一百号环球金融中心七十二层会议室，靠近地铁二号线陆家嘴站'

export default family('标签与行', [
  [LabelText, { lefttext: '申请单号:', middletext: 'JK20261223000018' }],
  [LabelText, { lefttext: '申请事由:', middletext: long, leftsize: '24', fontsize: '24' }, '小字号'],
  [MultiLabel, { lefttext: '申请事由:', middletext: long }],
  [MultiLabel, { lefttext: '取消规则:', middletext: long, padding: '0', width: '540' }, '窄内容'],
  [ContentList, { lefttext: '出发城市', middletext: '请选择', padding: '60' }],
  [ContentList, { lefttext: '会议地址', middletext: long, tone: 'plain', padding: '60' }, '长内容'],
  [
    ContentList,
    { lefttext: '乘机人', middletext: '请添加乘机人', back: 'assets:icon_add.png', padding: '60' },
  ],
  [
    ContentList,
    {
      lefttext: '出差天数',
      middletext: '3',
      tone: 'plain',
      showimg: false,
      righttext: '天',
      padding: '60',
    },
  ],
  [ListSimpleCheck, { item: '张三', check: 'assets:item_checked.png', orgdept: '华东分公司 财务部' }],
  [ListSimpleCheck, { item: '经济型', tone: 'active' }, '无标记'],
  [ListItemLoan, { item1: '还款', item2: '￥500.00', item3: '待还款', item4: '2026-12-02' }],
  [
    ListItemLoan,
    {
      item1: '报销申请',
      item2: '￥12800.50',
      item3: '处理中',
      item4: '2026-12-02',
      itemrightshow: 'true',
      usage: '报销类型：',
      item5: '差旅报销',
    },
  ],
  [CardListItem, { label: '纳税人识别号', content: '91310000MA1FL0XX3K' }],
  [CardMsgItem, { date: '2026-12-22 09:00', des: `您有新的审批：${long}`, unread: true }],
  [CardMsgItem, { date: '2026-12-21 18:30', des: '系统将于周日凌晨维护', unread: true, bizType: 'BULLETIN' }],
  [CardMsgItem, { date: '2026-12-20 11:12', des: '您的出差申请已通过' }, '已读'],
  [
    BillListItem,
    { billno: 'JK20261201000007', money: '500.00', date: '2026-12-01', img: 'assets:item_checked.png' },
  ],
  [ItemAttr, { attritude: '同意，请注意消费标准' }],
  [unused(InputBox), { lefttext: '联系电话', textholder: '请输入' }],
  [unused(MineInfoInputCell), { title: '昵称', label: '小王', showback: true }],
])
