import { backgrounds, tones } from '@/shared/tones'
import ListOrderFigure from '@/widgets/cards/list-order-figure.vue'
import { family } from '@/widgets/gallery/samples'
import ChosenPeople from './chosen-people.vue'
import HotelPersonList from './hotel-person-list.vue'
import ListFigureItem from './list-figure-item.vue'
import ListPersonItem from './list-person-item.vue'

const traveller = { name: '张三', idno: '110101199001011234', telno: '13800000000', index: 0 }
const long = 'ABDULREHIM NURMUHAMMAD/ALEXANDROPOULOS'
const over = backgrounds.beyond
const choice = {
  name: '欧阳明月',
  tcolor: tones.quiet,
  selected: 'assets:check_normal.png',
  index: 3,
  index2: 'O',
}
const radios = { firstselectedsrc: 'assets:radio_check.png', secondselectedsrc: 'assets:radio_normal.png' }

const chosen = { userId: 'u-1001', name: '张三', identityNo: '110101199001011234', phone: '13800000000' }

export default family('旅客与同事', [
  [ChosenPeople, { modelValue: [chosen, { ...chosen, userId: 'u-1002', name: long }], withDocuments: true }],
  [ListFigureItem, { ...traveller, showdelete: 'true' }],
  [ListFigureItem, { ...traveller, name: '欧阳明月', bgcolor: over, telno: '', showdelete: 'true' }, '超标'],
  [ListFigureItem, { ...traveller, show: 'true', checkimg: 'assets:fly_checked.png' }, '可选择'],
  [ListFigureItem, { ...traveller, name: long, showdelete: 'true' }, '长姓名'],
  [
    ListOrderFigure,
    { ...traveller, statetxt: '改签成功', statecolor: tones.active, check: 'assets:icon_back.png' },
  ],
  [
    ListOrderFigure,
    {
      ...traveller,
      name: long,
      statetxt: '改签成功',
      statecolor: tones.active,
      check: 'assets:icon_back.png',
    },
    '长姓名',
  ],
  [
    ListOrderFigure,
    { name: 'NURMUHAMMAD/ABDUL', idno: 'E12345678', check: 'assets:icon_back.png' },
    '无状态',
  ],
  [HotelPersonList, { guest: '张三', idCard: '110101199001011234', phone: '13800000000' }],
  [ListPersonItem, { ...choice, orgdept: '华东分公司 技术部' }],
  [
    ListPersonItem,
    {
      ...choice,
      ...radios,
      selected: 'assets:item_checked.png',
      isshowothercard: true,
      othercardname: '港澳居民往来大陆通行证',
    },
    '两种证件',
  ],
  [
    ListPersonItem,
    {
      ...choice,
      selected: 'assets:linkman_over_prof.png',
      selectedsrcwidth: 28,
      selectedsrcheight: 28,
      srcmarginright: 61,
    },
    '不可预订',
  ],
])
