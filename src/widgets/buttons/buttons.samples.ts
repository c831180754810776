import BoxTitle from '@/widgets/bars/box-title.vue'
import QzBoxTitle from '@/widgets/bars/qz-box-title.vue'
import CodeRow from '@/widgets/fields/code-row.vue'
import { family } from '@/widgets/gallery/samples'
import BoxBtnRight from './box-btn-right.vue'
import BoxBtn from './box-btn.vue'
import QzBtn from './qz-btn.vue'

export default family('按钮与标题', [
  [BoxBtn, { content: '提交' }],
  [BoxBtn, { content: '自己报销', describe: '找别人帮我报销' }, '两行文字'],
  [BoxBtn, { content: '确认支付', width: '600', radius: '8', direct: 'left', tone: 'book' }],
  [BoxBtnRight, { content: '登录', width: '650', margintop: '70', radius: '4', tone: 'signIn' }],
  [QzBtn, { content: '保存', tone: 'even' }],
  [CodeRow, { modelValue: '', remain: 42 }],
  [BoxTitle, { paneltitle: '基本信息' }],
  [BoxTitle, { paneltitle: '处理中的报销记录', righttitle: '查看全部', bgcolor: 'white' }],
  [QzBoxTitle, { headertitle: 3, foottitle: '待还款单据' }],
])
