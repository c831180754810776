import { tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import OrderHeader from './order-header.vue'

const sign = { imgwidth: '34', imgheight: '34' }

export default family('订单状态', [
  [
    OrderHeader,
    { ...sign, stateimg: 'assets:status_sp_b.png', statetxt: '审批中', tone: 'active', count: '1250.00' },
  ],
  [
    OrderHeader,
    {
      ...sign,
      stateimg: 'assets:d_icon_sb.png',
      statetxt: '已驳回',
      tone: 'danger',
      count: '12800.50',
      show: true,
      des: '本季度的差旅预算已经用完，请改乘当日最早',
      showmore: true,
    },
    '带说明',
  ],
  [OrderHeader, { statetxt: '本次应付款:', statecolor: tones.quiet, count: '320.00' }, '无底色'],
  [
    OrderHeader,
    {
      stateimg: 'assets:fly_check.png',
      imgwidth: '26',
      imgheight: '18',
      statetxt: '已支付',
      tone: 'done',
      count: '68.00',
      pullimg: '',
    },
    '无价格明细',
  ],
  [OrderHeader, { statetxt: '改签成功', tone: 'active', count: 0 }, '无金额'],
])
