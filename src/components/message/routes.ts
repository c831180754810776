// Where a message leads: to what it is about, with the rights of whoever reads it there.
import { Role } from '@/shared/codes/approvals'
import { RechType } from '@/shared/codes/flights'
import { MessageKind, Subject } from '@/shared/codes/messages'
import { QuotaReader } from '@/shared/codes/pages'
import type { Message } from '@/shared/records/message'
import type { PageLink } from '@/shared/tables'
import { applicationKinds } from '@/shared/tables/application-kinds'

const { task, progress, system, notice } = MessageKind
type Leads = (no: string) => PageLink

/** What waits for a decision is shown to its approver, all else to its owner. Neither can do anything there. */
const application = (kind: keyof typeof applicationKinds) => {
  const { detail } = applicationKinds[kind]
  const own: Leads = (no) => [detail, { no, from: 'msg' }]
  const approver: Leads = (no) => [detail, { no, role: Role.decides, from: 'msg' }]
  return { [task]: approver, [progress]: own, [system]: own }
}
const flight: Leads = (no) => ['components/order/order-detail', { no, from: 'msg' }]
const hotel: Leads = (no) => ['components/hotel/order-detail', { no, from: 'msg' }]
const change: Leads = (no) => [
  'components/order/fly-change-detail',
  { no, from: 'msg', type: RechType.change },
]
const quota =
  (from?: QuotaReader): Leads =>
  (no) => ['components/personal/quota-approval', { no, role: Role.reads, from }]

const routes = new Map(
  Object.entries({
    [Subject.claim]: application('claim'),
    [Subject.loan]: application('loan'),
    [Subject.matter]: application('trip'),
    [Subject.quota]: {
      [task]: quota(QuotaReader.approver),
      [progress]: quota(QuotaReader.applicant),
      [system]: quota(),
    },
    [Subject.flight]: { [task]: flight, [progress]: flight, [system]: flight, [notice]: flight },
    [Subject.flightChange]: {
      [task]: (no) => ['components/order/change-approval', { no, from: 'msg' }],
      [progress]: change,
      [system]: change,
    },
    [Subject.hotel]: {
      [task]: (no) => ['components/hotel/order-approval', { no, from: 'msg' }],
      [progress]: hotel,
      [system]: hotel,
    },
  } satisfies Record<Subject, Partial<Record<MessageKind, Leads>>>),
)

/** Undefined for a message that only tells something. */
export function routeOf({ bizType, pushMsgExtAttr }: Message): PageLink | undefined {
  if (!pushMsgExtAttr) return undefined
  const { subType, bizNo } = pushMsgExtAttr
  const leads: Partial<Record<MessageKind, Leads>> | undefined = routes.get(subType)
  if (bizNo) return leads?.[bizType]?.(bizNo)
  // Records that still have to be completed are found in their list.
  return subType === Subject.claim && bizType === system ? ['components/consume/consume-list', {}] : undefined
}
