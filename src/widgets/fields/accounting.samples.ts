import { tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import AccountInfoDetail from './account-info-detail.vue'
import AccountInfo from './account-info.vue'

const rows = [
  { code: 'PROJECT', name: '项目', accountname: '项目一', accountcolor: tones.plain, fontstyle: 'italic' },
  { code: 'CONTRACT', name: '合同', accountname: '请选择', accountcolor: tones.faint, fontstyle: 'normal' },
]

export default family(
  '核算信息',
  [
    [
      AccountInfo,
      {
        showdepartment: true,
        showaccountlist: true,
        feepart: '产品部',
        feecolor: tones.plain,
        accountarr: rows,
      },
    ],
    [
      AccountInfoDetail,
      { showfeepart: true, feepart: '产品部', accountarr: [{ typeName: '项目', accountingName: '项目一' }] },
    ],
  ],
  true,
)
