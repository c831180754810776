// The forms that must not be submitted twice. The phone stores each one from its first try until its outcome is known.
import { OrderTab } from '#domain/codes/orders'
import type { PageLink } from '@/between-pages'
import type { SentForm, SentKind } from '@/between-pages/sending'
import { findRecentRow, hasRecentRow } from '@/composables/lists/find-rows'
import type { Api } from '@/shared'
import { listIn } from '@/shared/outcomes'
import { applications, otherApplications, type ApplicationKind } from './applications'
import { unknownOutcomeText } from './use-server-action'

interface SentKindRow {
  /** the form's name in messages to the user */
  title: string
  /**
   * Returns whether the server has the form; undefined if unknown. Without this function, only the user can find out
   * whether the form has arrived.
   */
  isThere?: (api: Api, sent: Omit<SentForm, 'time'>) => Promise<boolean | undefined>
  /** the message if the outcome is unknown: it tells the user what to do */
  unknownOutcome: string
  /** the message in place of `unknownOutcome` if the form's page was closed before the response came */
  unknownAfterClose?: string
  /** Returns the link to the detail page of a submitted form. */
  page?: (sent: Omit<SentForm, 'time'>) => PageLink
  /** Requests the form's serial number, by default with the operation `serialnoGet`. */
  requestNumber?: (api: Api) => Promise<string | undefined>
}

const unknownOutcome = unknownOutcomeText('我的订单')

/**
 * Looks for a hotel order by its number, among the user's hundred newest hotel orders. Resolves to the order, to false
 * if it isn't there, or to undefined if the orders can't be loaded.
 */
export const findRecentHotelOrder = (api: Api, no: string) =>
  findRecentRow(
    (page, limit) => api.requestSilently('hotelRecordMy', { page, limit, state: OrderTab.all }),
    ({ hotelOrderNo }) => hotelOrderNo,
    no,
  )

const application = (kind: ApplicationKind): SentKindRow => ({
  ...applications[kind],
  page: ({ no }) => [applications[kind].detail, { no }],
})

export const sentKinds: Record<SentKind, SentKindRow> = {
  loan: application('loan'),
  claim: application('claim'),
  trip: application('trip'),
  matter: { title: '事项申请', ...otherApplications.matter },
  quota: {
    title: '额度申请',
    ...otherApplications.quota,
    unknownAfterClose: '结果未知，请稍后回到首页查看',
  },
  flight: {
    unknownOutcome,
    title: '机票订单',
    isThere: (api, { no }) =>
      hasRecentRow(
        (page, limit) => api.requestSilently('flyOrderQuery', { page, limit, state: OrderTab.all }),
        ({ orderNo }) => orderNo,
        no,
      ),
    page: ({ no }) => ['components/order/order-detail', { no }],
  },
  /** a change or a refund of flight tickets. `SentForm.of` is the number of the flight order with these tickets. */
  rech: {
    unknownOutcome,
    title: '改签或退票申请',
    async isThere(api, { no, of = '' }) {
      const changes = await listIn(
        api.requestSilently('flyOrderGet', { orderNo: of }),
        ({ orderRechs }) => orderRechs,
      )
      return changes?.some(({ rechNo }) => rechNo === no)
    },
    page: ({ of = '' }) => ['components/order/order-detail', { no: of }],
  },
  room: {
    unknownOutcome,
    title: '酒店订单',
    async isThere(api, { no }) {
      const found = await findRecentHotelOrder(api, no)
      return found && true
    },
    page: ({ no }) => ['components/hotel/order-detail', { no }],
    requestNumber: (api) => api.requestData('hotelOrderGet'),
  },
  record: { title: '消费记录保存', unknownOutcome: unknownOutcomeText('消费记录') },
  payment: { unknownOutcome, title: '支付' },
}
