import { family, unused } from '@/widgets/gallery/samples'
import DetailItem from '@/widgets/prices/detail-item.vue'
import DetailNormal from '@/widgets/prices/detail-normal.vue'
import LabelTripleText from '@/widgets/rows/label-triple-text.vue'
import BottomDialog from './bottom-dialog.vue'
import CDialog from './c-dialog.vue'
import DetailDialog from './detail-dialog.vue'
import DialogChange from './dialog-change.vue'
import DialogInput from './dialog-input.vue'
import Dialog from './dialog.vue'
import EmailDialog from './email-dialog.vue'
import InputDialog from './input-dialog.vue'

const open = { changeState: { show: true } }
const lines = [
  { label: '成人票', des: '￥800 X 2', count: '￥1600' },
  { label: '机建+燃油', des: '￥(50+70) X 2', count: '￥240' },
  { label: '航空意外险', des: '￥20 X 2', count: '￥40' },
]

export default family('弹窗与价格明细', [
  [Dialog, {}, '长按菜单', { changeState: { show: true, delete: true, type: 1 } }],
  [Dialog, {}, '图片菜单', open],
  [Dialog, {}, '查看图片', { showpreview: { show: true, src: 'assets:bill-add.png' } }],
  [CDialog, {}, '', { changeState: { show: true, from: 'list', retinues: '[]', itemType: '' } }],
  [LabelTripleText, { lefttext: '成人票', middletext: '￥800 X 2', righttext: '￥1600' }],
  [
    LabelTripleText,
    {
      lefttext: '06月12日',
      middletext: '双早',
      righttext: '￥458',
      height: '88',
      bwidth: '0',
      pright: '20',
      mwidth: '300',
    },
    '酒店价格明细',
  ],
  [unused(DetailItem), { title: '去程明细', way: 'there', total: 1880, rows: lines }],
  [unused(DetailItem), { way: 'back', total: 0 }, '无明细'],
  [DetailNormal, { datas: [{ label: '价格详情', des: '2 成人 ' }, ...lines] }, '', open],
  [
    unused(BottomDialog),
    { person: '2成人', total: 1880, backtotal: 1880, datas: lines, backdatas: lines },
    '',
    open,
  ],
  [
    DialogChange,
    {
      current: '￥1800',
      origial: '￥1880',
      change: '￥200',
      totalprice: '￥400',
      items: lines.map(({ count, ...line }) => ({ ...line, money: count })),
    },
    '',
    open,
  ],
  [unused(DetailDialog), {}, '默认打开', open],
  [EmailDialog, {}, '', { changeEmailDialogState: { show: true, email: 'wang.min@example.com' } }],
  [unused(DialogInput), {}, '', open],
  [unused(InputDialog), {}, '', open],
])
