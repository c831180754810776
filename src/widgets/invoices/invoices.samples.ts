import { tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import BillCheckFailDialog from './bill-check-fail-dialog.vue'
import InvoiceParty from './invoice-party.vue'
import ListBillItem from './list-bill-item.vue'

const invoice = {
  billname: '示例科技有限公司',
  billno: '00000101',
  money: '￥1060.00',
  status: '未报销',
  date: '2026-12-05',
  showmark: true,
}

export default family('发票', [
  [ListBillItem, invoice],
  [
    ListBillItem,
    {
      ...invoice,
      billname: '示例科技有限公司华东区域第二研发与测试中心',
      status: '已报销',
      textcolor: tones.quiet,
      showmark: 'false',
    },
    '已报销，长抬头',
  ],
  [
    InvoiceParty,
    {
      label: '销售方:',
      party: {
        name: '示例酒店',
        taxCode: '910000000000000002',
        addressPhone: '示例路1号 010-00000000',
        accountBank: '示例银行北京分行营业部 9000000000',
      },
    },
  ],
  [
    BillCheckFailDialog,
    {},
    '',
    { changeReasonState: { show: true, msg: '1.输入的发票信息有误\n2.国税发票平台无此发票' } },
  ],
])
