import DirectoryEntry from './directory-entry.vue'
import OverStandDialog from './over-stand-dialog.vue'
import PersonMultiSearch from './person-multi-search.vue'
import { family } from './samples'

const told = { show: true, msg: '孙八超出差旅标准' }

export default family('Picking people', [
  [DirectoryEntry],
  [OverStandDialog, {}, 'for somebody who may not be booked', { changeReasonState: told }],
  [OverStandDialog, {}, 'with a reason he may', { changeReasonState: { ...told, needReason: true } }],
  [PersonMultiSearch, { realname: '张' }, '', { changeState: { show: true } }],
])
