import { tones, upcomingTones } from '@/shared/tones'
import { family, unused } from '@/widgets/gallery/samples'
import FlowTimeline from './flow-timeline.vue'
import LandProgress from './land-progress.vue'
import VProgress from './v-progress.vue'
import VerticalProgress from './vertical-progress.vue'

const step = { top: 0, bottom: 0, pb: 42, width: 1 }
const first = { ...step, top: 20 }
const last = { ...step, bottom: 20, pb: 0, width: 0 }
const [waiting, passed, rejected] = [upcomingTones.dark, tones.done, tones.danger]

const line = 'assets:vertical.png'
const [done, open] = ['assets:full.png', 'assets:empty.png']

export default family('审批进度', [
  [
    FlowTimeline,
    {
      citems: [
        {
          ...first,
          bgcolor: waiting,
          title: '【总经理】',
          desc: '总经理（李四） 待审批',
          nodeExecutorId: '指定人员',
        },
        {
          ...step,
          bgcolor: rejected,
          title: '【部门经理】住宿超出标准，请补充说明为何不能入住协议酒店，并附上会议通知。',
          desc: '部门经理（张三）已审批驳回 2024-01-02 10:00:00',
          nodeExecutorId: '费用归属部门',
        },
        { ...step, bgcolor: passed, title: '重新填报', desc: '' },
        { ...last, bgcolor: passed, title: '【提交】', desc: '（李四）提交申请 2024-01-01 09:00:00' },
      ],
    },
  ],
  [
    FlowTimeline,
    { citems: [{ ...first, ...last, top: 20, bgcolor: passed, title: '退票成功', date: '2024-01-02' }] },
    '单个节点',
  ],
  [FlowTimeline, { citems: [] }, '无节点'],
  [
    VerticalProgress,
    {
      images: [
        { circle: open, line },
        { circle: done, line },
        { circle: done, line: '' },
      ],
      datas: [
        { content: '总经理（李四） 待审批', desc: '' },
        {
          content: '部门经理（张三）已审批通过',
          desc: '【审批意见】同意，请在出差前一周内完成机票和酒店预订，并保留全部票据。',
        },
        { content: '提交李四', desc: '' },
      ],
    },
  ],
  [
    unused(VProgress),
    {
      images: [
        { circle: waiting, line, height: 110 },
        { circle: passed, height: 60 },
      ],
      datas: [
        { content: '总经理审批', desc: '2024-01-02 10:00', top: 45 },
        { content: '提交', info: '差旅报销 ￥1,280.00', desc: '2024-01-01 09:00', top: 45 },
      ],
    },
  ],
  [
    LandProgress,
    {
      images: [
        { circle: done, line: 'assets:line.png' },
        { circle: done, line: 'assets:line.png' },
        { circle: open },
      ],
      datas: [{ taskName: '员工申请' }, { taskName: '领导审批' }, { taskName: '财务审批' }],
    },
  ],
])
