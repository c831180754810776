// What must not stand at the server twice. Each is noted on the phone before it goes out, until its outcome is known.
import { findNewest } from '@/composables/lists/look-through'
import type { Api, Paged, ResponseRecord } from '@/shared'
import { OrderTab } from '@/shared/codes/orders'
import { listIn } from '@/shared/outcomes'
import type { SentForm } from '@/shared/records/shared'
import type { PageLink, PagePath } from '@/shared/tables'
import type { SentKind } from '@/shared/tables/sending'
import { applications, requests } from './applications'
import { unsureText } from './use-sending'

interface SentKindRow {
  /** what its user calls it */
  title: string
  /** Whether the server has it; undefined when nobody can tell. Without this only its user finds out. */
  isThere?: (api: Api, sent: Omit<SentForm, 'time'>) => Promise<boolean | undefined>
  /** what he is told when nobody can tell: above all, where he finds out himself */
  unsure: string
  /** the same once its form has gone, where that is something else */
  left?: string
  /** the page that tells that it has arrived: nothing goes out before its code is here */
  done?: PagePath
  /** the page of one that has arrived */
  page?: (sent: Omit<SentForm, 'time'>) => PageLink
  /** draws its number, where that isn't the number of an application */
  draw?: (api: Api) => Promise<string | undefined>
}

const order = { unsure: unsureText('我的订单'), done: 'components/order/done' } as const

/** The user's own order of rooms under this number: false when there is none, undefined when nobody can tell. */
export const findRooms = (api: Api, no: string) =>
  findNewest(
    (page, limit) => api.send('hotelRecordMy', { page, limit, state: OrderTab.all }),
    ({ hotelOrderNo }) => hotelOrderNo,
    no,
  )

/** Whether one of the user's own has the number that was sent. */
const isAmong =
  (own: (api: Api, page: number, limit: number) => Promise<ResponseRecord<Paged<string>>>) =>
  async (api: Api, { no }: { no: string }): Promise<boolean | undefined> => {
    const ask = (page: number, limit: number) => own(api, page, limit)
    const found = await findNewest(ask, (number) => number, no)
    return found === undefined ? undefined : found !== false
  }

const application = ({
  title,
  own,
  unsure,
  detail,
}: (typeof applications)[keyof typeof applications]): SentKindRow => ({
  title,
  unsure,
  done: 'components/expense/done',
  isThere: isAmong(own),
  page: ({ no }) => [detail, { no }],
})

export const sentKinds: Record<SentKind, SentKindRow> = {
  loan: application(applications.loan),
  claim: application(applications.claim),
  trip: application(applications.trip),
  matter: {
    title: '事项申请',
    unsure: requests.matter.unsure,
    isThere: isAmong(requests.matter.own),
  },
  quota: {
    title: '额度申请',
    unsure: requests.quota.unsure,
    left: '结果未知，请稍后回到首页查看',
    isThere: (api, { no }) => requests.quota.isThere(api, no),
  },
  flight: {
    ...order,
    title: '机票订单',
    async isThere(api, { no }) {
      const found = await findNewest(
        (page, limit) => api.send('flyOrderQuery', { page, limit, state: OrderTab.all }),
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
      const own = await listIn(api.send('flyOrderGet', { orderNo: of }), ({ orderRechs }) => orderRechs)
      return own?.some(({ rechNo }) => rechNo === no)
    },
    page: ({ of = '' }) => ['components/order/order-detail', { no: of }],
  },
  room: {
    ...order,
    title: '酒店订单',
    async isThere(api, { no }) {
      const found = await findRooms(api, no)
      return found && true
    },
    page: ({ no }) => ['components/hotel/order-detail', { no }],
    draw: (api) => api.get('hotelOrderGet'),
  },
  record: { title: '消费记录', unsure: unsureText('消费记录') },
  payment: { ...order, title: '支付', done: 'components/meal/pay-done' },
}
