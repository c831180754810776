import { Role } from '#domain/codes/approvals'
import { RechType } from '#domain/codes/flights'
import { MessageKind, Subject } from '#domain/codes/messages'
import type { Message } from '#domain/records/message'
import type { PageLink } from '@/between-pages'
import { applicationKinds } from '@/between-pages/application-kinds'
import { QuotaReader } from '@/between-pages/codes'

const { task, progress, system, notice } = MessageKind
type Route = (no: string) => PageLink

const applicationRoutes = (kind: keyof typeof applicationKinds) => {
  const { detail } = applicationKinds[kind]
  const own: Route = (no) => [detail, { no, from: 'msg' }]
  const approver: Route = (no) => [detail, { no, role: Role.decides, from: 'msg' }]
  return { [task]: approver, [progress]: own, [system]: own }
}
const flight: Route = (no) => ['components/order/order-detail', { no, from: 'msg' }]
const hotel: Route = (no) => ['components/hotel/order-detail', { no, from: 'msg' }]
const change: Route = (no) => [
  'components/order/fly-change-detail',
  { no, from: 'msg', type: RechType.change },
]
const quota =
  (from?: QuotaReader): Route =>
  (no) => ['components/personal/quota-approval', { no, role: Role.reads, from }]

const routes = new Map(
  Object.entries({
    [Subject.claim]: applicationRoutes('claim'),
    [Subject.loan]: applicationRoutes('loan'),
    [Subject.matter]: applicationRoutes('trip'),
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
  } satisfies Record<Subject, Partial<Record<MessageKind, Route>>>),
)

/** Returns the page that a tap on the message opens, with its parameters; undefined if the message opens none. */
export function routeOf({ bizType, pushMsgExtAttr }: Message): PageLink | undefined {
  if (!pushMsgExtAttr) return undefined
  const { subType, bizNo } = pushMsgExtAttr
  const byKind: Partial<Record<MessageKind, Route>> | undefined = routes.get(subType)
  if (bizNo) return byKind?.[bizType]?.(bizNo)
  // A system message about claims that has no `bizNo` reports incomplete consumption records: open their list.
  return subType === Subject.claim && bizType === system ? ['components/consume/consume-list', {}] : undefined
}
