import { family, unused } from '@/widgets/gallery/samples'
import LoadAgain from '@/widgets/rows/load-again.vue'
import NullDataPage from '@/widgets/rows/null-data-page.vue'
import Badge from '@/widgets/tabs/badge.vue'
import ImgItemBg from './img-item-bg.vue'
import ImgItemCircle from './img-item-circle.vue'
import ImgItem from './img-item.vue'
import ImgText from './img-text.vue'

export default family('图块与空状态', [
  [
    ImgItem,
    { imgsrc: 'assets:s_spgl.png', showbox: 'true', imgwidth: '90', imgheight: '60', imgtitle: '审批管理' },
  ],
  [ImgItem, { imgsrc: 'assets:fly.png', show: 'true', imgwidth: '118', imgheight: '80', imgtitle: '飞机票' }],
  [ImgItem, { imgsrc: 'assets:fly.png', imgtitle: '飞机票' }, '仅文字'],
  [ImgText, { imgsrc: 'assets:apply.png', imgtitle: '报销申请' }],
  [unused(ImgItemBg), { imgsrc: 'assets:loan.png', imgtitle: '公司借款' }],
  [unused(ImgItemCircle), { imgSrc: 'assets:matter.png', imgTitle: '事项申请' }],
  [Badge, { imgsrc: 'assets:business_message.png', showbadge: true, style: { background: 'var(--blue)' } }],
  [NullDataPage, { texttip: '按条件筛选时没查到数据~' }],
  [NullDataPage, { texttip: '您还未添加发票', button: '添加发票' }, '尚未添加'],
  [LoadAgain, {}],
])
