import { MessageKind, Subject } from '#domain/codes/messages'
import type { World } from '../world'

/**
 * Adds sample messages for u-1001, such as reminders and an announcement. Further messages are added with the sample
 * applications and orders.
 */
export function seedMessages({ messages, clock }: World): void {
  const postSystem = (days: number, text: string, subType?: Subject, bizNo = '') =>
    messages.post(
      'u-1001',
      MessageKind.system,
      text,
      subType === undefined ? undefined : { subType, bizNo },
      clock.at(-days, '08:00:00'),
    )

  postSystem(28, '报销已完成，冲抵借款 ￥1500.00', Subject.claim, 'R20240109')
  postSystem(1, '有消费记录待补填，请及时完善', Subject.claim)
  postSystem(3, '借款已到期，请尽快还款', Subject.loan, 'L20240109')
  postSystem(9, '出差申请已生效，祝您旅途顺利', Subject.matter, 'T20240104')
  postSystem(5, '系统将于本周日凌晨维护')
  messages.post(
    'u-1001',
    MessageKind.notice,
    '消费标准已更新，请在“我的”中查看',
    undefined,
    clock.at(-1, '08:30:00'),
  )
}
