import Badge from './badge.vue'
import ImgItemBg from './img-item-bg.vue'
import ImgItemCircle from './img-item-circle.vue'
import ImgItem from './img-item.vue'
import ImgText from './img-text.vue'
import NullDataPage from './null-data-page.vue'
import { family } from './samples'

const imgsrc = 'assets:edit.png'

export default family('Tiles and empty state', [
  [ImgItem, { imgsrc, showbox: 'true', imgwidth: '90', imgheight: '60', imgtitle: '审批管理' }],
  [ImgItem, { imgsrc, show: 'true', imgwidth: '118', imgheight: '80', imgtitle: '机票' }],
  [ImgItem, { imgsrc, imgtitle: '机票' }, 'the caption alone'],
  [ImgText, { imgsrc, imgtitle: '报销申请' }],
  [ImgItemBg, { imgsrc, imgtitle: '借款申请' }],
  [ImgItemCircle, { imgSrc: imgsrc, imgTitle: '借款申请' }],
  [Badge, { imgsrc: 'assets:business_message.png', showbadge: true, style: { background: '#13b2ff' } }],
  [NullDataPage, { texttip: '按条件筛选时没查到数据~' }],
])
