import { family } from '@/widgets/gallery/samples'
import OverStandDialog from '@/widgets/sheets/over-stand-dialog.vue'
import DirectoryEntry from './directory-entry.vue'
import PersonMultiSearch from './person-multi-search.vue'

const notice = { show: true, msg: '孙八超出了消费标准' }

export default family(
  '选人',
  [
    [DirectoryEntry],
    [OverStandDialog, {}, '不可预订', { changeReasonState: notice }],
    [OverStandDialog, {}, '需填原因', { changeReasonState: { ...notice, needReason: true } }],
    [PersonMultiSearch, { realname: '张' }, '', { changeState: { show: true } }],
  ],
  true,
)
