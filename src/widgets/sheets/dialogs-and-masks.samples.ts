import { family } from '@/widgets/gallery/samples'
import ModalDialog from './modal-dialog.vue'
import ShadowTip from './shadow-tip.vue'
import WxActionSheet from './wx-action-sheet.vue'
import WxMask from './wx-mask.vue'
import WxOverlay from './wx-overlay.vue'

export default family('确认框与遮罩', [
  [ModalDialog, {}, '默认值', { changeState: { show: true } }],
  [
    ModalDialog,
    { title: '', content: '400-000-0000（酒店前台）' },
    '无标题',
    { changeState: { show: true } },
  ],
  [WxActionSheet, {}, undefined, { changeState: { show: true } }],
  [
    ShadowTip,
    {
      style: { position: 'relative', height: '640px' },
      showmodal: true,
      showmodalclose: true,
      version: '2.4.0',
      messagelist: ['新增酒店筛选', '修复了审批列表在下拉刷新后重复显示的问题', '优化行程单的显示', '...'],
    },
  ],
  [WxMask, { hasoverlay: true, width: 700 }, '内容由页面放入', { changeState: { show: true } }],
  [WxOverlay, {}, '', { dialogshow: { show: true, opacity: 0.5 } }],
])
