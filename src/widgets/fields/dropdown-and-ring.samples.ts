import { tones } from '@/shared/tones'
import { family, unused } from '@/widgets/gallery/samples'
import PercentageRing from '@/widgets/timelines/percentage-ring.vue'
import StatusDropdown from './status-dropdown.vue'

export default family('下拉与圆环', [
  [unused(StatusDropdown), { style: { height: '200px' } }],
  [unused(PercentageRing), { percent: 75, borderWidth: 12 }],
  [unused(PercentageRing), { percent: 30, radius: '60', borderWidth: 0, color: tones.done }, '最细'],
])
