import type { ParameterName, Stored } from '.'
import type { ParamValue } from './page-params'

type Id = ParamValue | undefined

export interface PassedRecord<Passed> {
  /** the record's name in messages, such as 消费记录 in 消费记录加载失败，请重新打开 */
  name: string
  /**
   * Returns the record's ids, by page parameter. If the page's address has another id, the page doesn't accept the
   * record. An array lists all ids that the address can have.
   */
  ids?: (record: Passed) => Partial<Record<ParameterName, Id | Id[]>>
}

/**
 * The records with which pages are opened, by storage key. `utils.openWith` stores such a record and opens the page, and
 * the page reads it with `utils.receive`.
 */
export const passedRecords = {
  editor: { name: '消费记录', ids: ({ lineId }) => ({ lineId }) },
  travelAllowanceDetail: { name: '差旅补贴' },
  billcheck: { name: '发票信息' },
  billdetail: { name: '发票信息' },

  // The rejected applications that are resubmitted.
  loan: { name: '借款申请' },
  expense: { name: '报销申请' },
  edittravel: { name: '出差申请' },
  tripList: { name: '行程', ids: (trips) => ({ tripId: trips.map(({ tripId }) => tripId) }) },

  flyParams: { name: '航班信息' },
  // Only the booking form has the parameter `index`. It needs a flight with cabins.
  flightseats: { name: '航班信息', ids: (flight) => ('flightCabins' in flight ? {} : { index: [] }) },
  backflight: { name: '航班信息' },
  params: { name: '订单信息' },
  refundRule: { name: '退改规则' },
  flyOrderDetail: { name: '订单信息', ids: ({ orderNo }) => ({ no: orderNo }) },
  flyChangeDetail: { name: '退改信息' },
  flyChangeParams: { name: '航班信息' },
  changeFlyParams: { name: '航班信息' },
  flightChange: { name: '航班信息' },

  // Only the booking form has the parameter `roomid`. It needs a hotel with rooms.
  hotelDetail: {
    name: '酒店信息',
    ids: (hotel) =>
      'rooms' in hotel
        ? {
            cityId: hotel.asked.cityId,
            roomid: hotel.rooms.map(({ roomId }) => roomId),
            planid: hotel.rooms.flatMap(({ ratePlans }) => ratePlans.map(({ ratePlanId }) => ratePlanId)),
          }
        : { ...(hotel.cityId && { cityId: hotel.cityId }), roomid: [] },
  },
  hotelRate: { name: '酒店信息', ids: ({ rooms }) => ({ roomid: rooms.map(({ roomId }) => roomId) }) },
  hotelImages: { name: '酒店图片' },
  hotelImgDetailXML: { name: '酒店图片' },
  hotelConfirmInfo: { name: '订单信息' },

  merchantInfo: { name: '商户信息' },
  message: { name: '消息', ids: ({ msgId }) => ({ no: msgId }) },
  ContactInfo: { name: '联系人信息' },
  CompanyInfo: { name: '企业信息' },
} satisfies { [Key in keyof Stored]?: PassedRecord<Stored[Key]> }
export type PassedKey = keyof typeof passedRecords
