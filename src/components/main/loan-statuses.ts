// How the states of a loan look. Each place has a table of its own: they agree in much, but not in everything.
import {
  approval,
  payment,
  refusal,
  settled,
  stateLooks,
  type Look,
  type Looks,
} from '@/widgets/applications/states'

const blue = '#13b2ff'

/** The user's own loans in their list. */
export const rowLooks: Looks = {
  ...stateLooks,
  '32': { icon: 'assets:status_hk.png', color: blue },
  '92': { color: blue },
}

/** The loan at the head of its own page. */
export const headLooks: Looks = { ...stateLooks, '32': { color: blue }, '90': { color: blue } }

/** Open loans and the claims that offset one, where they stand beneath something else. Their names are fixed. */
const besides: Record<string, (Look & { name: string }) | undefined> = {
  '10': { ...approval, name: '暂存' },
  '20': { ...approval, name: '审批中' },
  '22': { ...approval, name: '待审核' },
  '24': { ...payment, name: '待支付' },
  '30': { ...payment, name: '支付中' },
  '32': { ...payment, name: '待还款' },
  '26': { ...refusal, name: '已拒绝' },
  '28': { ...refusal, name: '已拒绝' },
  '95': { ...refusal, name: '已作废' },
  '90': { ...settled, name: '已结清' },
  '92': { ...settled, name: '坏账' },
}

/** The same as the cards of applications and orders take it. */
export function besidesLook(status: string) {
  const { icon, color, name } = besides[status] ?? {}
  return { statusimg: icon, statuscolor: color, statustxt: name }
}
