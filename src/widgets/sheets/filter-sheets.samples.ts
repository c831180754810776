import { family } from '@/widgets/gallery/samples'
import HotelLocationSelect from '@/widgets/hotels/hotel-location-select.vue'
import ApprovalMultiFilter from './approval-multi-filter.vue'
import MultiListSelect from './multi-list-select.vue'
import StarSelect from './star-select.vue'

const open = { changeState: { show: true } }

export default family(
  '筛选',
  [
    [
      MultiListSelect,
      {
        flights: [
          { code: 'XA', name: '东晨航空', img: 'assets:fly_XA.png' },
          { code: 'XB', name: '南屿航空', img: 'assets:fly_XB.png' },
        ],
        airports: [
          { code: 'PEK', name: '北京首都机场' },
          { code: 'SHA', name: '上海虹桥机场' },
        ],
      },
      '航班筛选',
      open,
    ],
    [StarSelect, {}, '酒店价格与星级', { changeState: { show: true, starrate: '3,4', low: '200' } }],
    [HotelLocationSelect, {}, '酒店位置', { changeState: { show: true, cityid: '' } }],
    [ApprovalMultiFilter, {}, '审批筛选', { approvalFilter: { show: true } }],
  ],
  true,
)
