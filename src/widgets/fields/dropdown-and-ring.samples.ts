import { tones } from '@/shared/tones'
import { family } from '@/widgets/gallery/samples'
import PercentageRing from '@/widgets/timelines/percentage-ring.vue'
import StatusDropdown from './status-dropdown.vue'

export default family('下拉与圆环', [
  [StatusDropdown, { style: { height: '200px' } }],
  [PercentageRing, { percent: 75, borderWidth: 12 }],
  [PercentageRing, { percent: 30, radius: '60', borderWidth: 0, color: tones.done }, '最细'],
])
