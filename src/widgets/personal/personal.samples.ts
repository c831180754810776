import PickedRow from '@/widgets/fields/picked-row.vue'
import { family } from '@/widgets/gallery/samples'
import BadgedEntry from './badged-entry.vue'
import CompanyCard from './company-card.vue'
import { titleCard } from './title-cards'

const title = {
  infoId: '1',
  infoKind: '0' as const,
  userId: 'u-1001',
  entName: '样板咨询有限公司',
  taxName: '样板咨询有限公司',
  taxNo: '91999999MA0001002X',
  taxAddr: '北京市朝阳区示例路2号',
  taxTel: '010-00001002',
  taxBankName: '示例银行北京分行营业部',
  taxAccountNo: '6200000000010002',
  entLogo: '',
  qrCode: '',
  taxRemarks: '',
}
const datas = [title, { ...title, entName: '样板会展有限公司' }].map(titleCard)

export default family('我的', [
  [BadgedEntry, { src: 'assets:mine_plane.png', caption: '机票', count: 120 }],
  [BadgedEntry, { src: 'assets:mine_loan.png', caption: '借款', count: 3, beside: true }],
  [PickedRow, { label: '证件类型', prompt: '便于预订机票及保险' }],
  [PickedRow, { label: '证件类型', value: '港澳居民往来大陆通行证' }, '已选择'],
  [CompanyCard, { datas }, undefined, { changeState: { show: true } }],
])
