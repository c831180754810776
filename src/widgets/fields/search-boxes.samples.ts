import TextSearch from '@/widgets/bars/text-search.vue'
import { family, unused } from '@/widgets/gallery/samples'
import SettingsList from '@/widgets/rows/settings-list.vue'
import Search from './search.vue'
import TextBox from './text-box.vue'
import TextareaBox from './textarea-box.vue'

const value = { tone: 'plain' }

export default family('搜索框与设置行', [
  [Search],
  [TextSearch],
  [TextBox, { ...value, lefttext: '申请人', middletext: '张三', padding: '88' }],
  [
    TextBox,
    {
      ...value,
      lefttext: '部门',
      middletext: '华东区销售与服务中心（上海）企业客户二部差旅组',
      padding: '116',
    },
    '长内容',
  ],
  [
    TextBox,
    { lefttext: '合计金额', middletext: '￥1,280.00', padding: '20', height: '60', tone: 'active' },
    '合计行',
  ],
  [TextBox, { lefttext: '申请人' }, '无内容'],
  [unused(TextareaBox), { lefttext: '备注', middletext: '' }],
  [SettingsList, { padding: '0', label: '修改登录密码', showback: 'true' }],
  [
    SettingsList,
    {
      title: '手机号',
      label: '13800000000',
      mleft: '82',
      padding: '30',
      back: 'assets:edit.png',
      showback: 'true',
    },
  ],
  [SettingsList, { img: 'assets:icon_hotel_close.png', label: '清除缓存', padding: '30' }, '带图标'],
  [SettingsList, { title: '生日', label: '' }, '无标签'],
])
