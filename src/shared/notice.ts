import type { Phone } from '@/phone'
import { HotelOrderState } from '#domain/codes/hotels'
import { createApi, type Api } from './api'
import { createBusiness } from './business'
import { getInsuranceDetails, type PriceLineRecord, type TicketPolicyRecord } from './business/insurance'
import { tones } from './tones'
import { createUtils } from './utils'

function without<T extends object, K extends keyof T>(all: T, ...names: K[]): Omit<T, K> {
  return Object.fromEntries(Object.entries(all).filter(([name]) => !names.includes(name as K))) as Omit<T, K>
}

const refundLabels = {
  '1': ['原航空意外险(已退)', '原航空意外险(可退)'],
  '7': ['原航空组合险(已退)', '原航空组合险(可退)'],
} as const

/**
 * Returns the older versions of `utils`, `api` and `business` that the dialog `over-stand-dialog1` uses. They lack some
 * functions, and some functions of `business` return other results. Call `useShared` everywhere else.
 *
 * Call this function as `usePhone().perPage(createNoticeShared)`: each page then creates the three objects only once.
 */
export function createNoticeShared(phone: Phone) {
  const utils = createUtils(phone, undefined, Infinity)
  const api: Api = createApi(phone, utils, 60_000)
  const business = createBusiness(phone, api, utils)
  return {
    utils: without(utils, 'getDeviceHeight', 'formatDateTime'),
    api: without(
      api,
      'loanNotSettleQuery',
      'relationReimQuery',
      'replaceReim',
      'update_allowance_amount',
      'queryFrequentContacts',
      'hotelOrderCheck',
      'flyCityQueryByGroup',
      'flightsInfoQuery',
      'flightCabinSearch',
      'flyChangeFlight',
      'flyCreateOrderCheck',
    ),
    business: {
      ...without(business, 'getCabinType', 'isAtThisTime'),
      checkLength: (text: string | undefined) => business.checkLen(text, 50),
      checkPhone: (text: string) => /^1[34578]\d{9}$/.test(text),
      isBankCard: (text: string) => /^\d{19}$/.test(text),
      getHotelStatus: (code: HotelOrderState | undefined) =>
        code === HotelOrderState.accepted
          ? { name: '出票中…', color: tones.active }
          : business.getHotelStatus(code),
      getReimItemType: (goods: { name?: string }[]) => business.getReimItemType(goods) || undefined,
      getInsuranceDetails: (policies: TicketPolicyRecord[], details: PriceLineRecord[]) =>
        getInsuranceDetails(policies, details, refundLabels),
    },
  }
}
