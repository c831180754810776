// Titles and sample data of the pages for messages. The panel and the tests open the pages with them.
import { dayFromNow as day } from '#domain/dates'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  'components/message/msg-approval': { title: '消息', params: { from: '1' } },
  'components/message/msg-detail': {
    title: '消息详情',
    isUnreached: true,
    params: { no: 'M1' },
    storage: {
      message: {
        msgId: 'M1',
        bizType: '系统通知',
        msgContent: '本周六凌晨系统维护。',
        msgTime: `${day(0)} 10:00:00`,
      },
    },
  },
  'components/message/msg-list': { title: '系统消息', isUnreached: true },
  'components/message/my-msg': { title: '消息中心', isUnreached: true },
} satisfies Samples<PagesIn<'message'>>
