// What must not stand at the server twice. Each is noted on the phone before it goes out, until its outcome is known.
import { findRecentRow } from '@/composables/lists/find-rows'
import type { Api, Paged, ResponseRecord } from '@/shared'
import { OrderTab } from '@/shared/codes/orders'
import { listIn } from '@/shared/outcomes'
import type { SentForm } from '@/shared/records/shared'
import type { PageLink, PagePath } from '@/shared/tables'
import type { SentKind } from '@/shared/tables/sending'
import { applications, otherApplications } from './applications'
import { unknownOutcomeText } from './use-server-action'

interface SentKindRow {
  /** what its user calls it */
  title: string
  /** Whether the server has it; undefined when nobody can tell. Without this only its user finds out. */
  isThere?: (api: Api, sent: Omit<SentForm, 'time'>) => Promise<boolean | undefined>
  /** what he is told when nobody can tell: above all, where he finds out himself */
  unknownOutcome: string
  /** the same once its form has gone, where that is something else */
  left?: string
  /** the page that tells that it has arrived: nothing goes out before its code is here */
  done?: PagePath
  /** the page of one that has arrived */
  page?: (sent: Omit<SentForm, 'time'>) => PageLink
  /** draws its number, where that isn't the number of an application */
  requestNumber?: (api: Api) => Promise<string | undefined>
}

const order = { unknownOutcome: unknownOutcomeText('我的订单'), done: 'components/order/done' } as const

/** The user's own order of rooms under this number: false when there is none, undefined when nobody can tell. */
export const findRecentHotelOrder = (api: Api, no: string) =>
  findRecentRow(
    (page, limit) => api.requestSilently('hotelRecordMy', { page, limit, state: OrderTab.all }),
    ({ hotelOrderNo }) => hotelOrderNo,
    no,
  )

/** Whether one of the user's own has the number that was sent. */
const isAmong =
  (own: (api: Api, page: number, limit: number) => Promise<ResponseRecord<Paged<string>>>) =>
  async (api: Api, { no }: { no: string }): Promise<boolean | undefined> => {
    const ask = (page: number, limit: number) => own(api, page, limit)
    const found = await findRecentRow(ask, (number) => number, no)
    return found === undefined ? undefined : found !== false
  }

const application = ({
  title,
  listNumbers,
  unknownOutcome,
  detail,
}: (typeof applications)[keyof typeof applications]): SentKindRow => ({
  title,
  unknownOutcome,
  done: 'components/expense/done',
  isThere: isAmong(listNumbers),
  page: ({ no }) => [detail, { no }],
})

export const sentKinds: Record<SentKind, SentKindRow> = {
  loan: application(applications.loan),
  claim: application(applications.claim),
  trip: application(applications.trip),
  matter: {
    title: '事项申请',
    unknownOutcome: otherApplications.matter.unknownOutcome,
    isThere: isAmong(otherApplications.matter.listNumbers),
  },
  quota: {
    title: '额度申请',
    unknownOutcome: otherApplications.quota.unknownOutcome,
    left: '结果未知，请稍后回到首页查看',
    isThere: (api, { no }) => otherApplications.quota.isThere(api, no),
  },
  flight: {
    ...order,
    title: '机票订单',
    async isThere(api, { no }) {
      const found = await findRecentRow(
        (page, limit) => api.requestSilently('flyOrderQuery', { page, limit, state: OrderTab.all }),
        ({ orderNo }) => orderNo,
        no,
      )
      return found && true
    },
    page: ({ no }) => ['components/order/order-detail', { no }],
  },
  /** a change or a refund */
  rech: {
    ...order,
    title: '改签或退票申请',
    async isThere(api, { no, of = '' }) {
      const own = await listIn(
        api.requestSilently('flyOrderGet', { orderNo: of }),
        ({ orderRechs }) => orderRechs,
      )
      return own?.some(({ rechNo }) => rechNo === no)
    },
    page: ({ of = '' }) => ['components/order/order-detail', { no: of }],
  },
  room: {
    ...order,
    title: '酒店订单',
    async isThere(api, { no }) {
      const found = await findRecentHotelOrder(api, no)
      return found && true
    },
    page: ({ no }) => ['components/hotel/order-detail', { no }],
    requestNumber: (api) => api.requestData('hotelOrderGet'),
  },
  record: { title: '消费记录', unknownOutcome: unknownOutcomeText('消费记录') },
  payment: { ...order, title: '支付', done: 'components/meal/pay-done' },
}
