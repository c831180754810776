// Operations of the table that no page calls. What only reads answers nothing; what would change something is refused,
// so that nothing is reported done that was not.
import type { OperationName } from '../src/shared/operations'
import { ok, refuse } from './answers'
import type { Operations } from './operations'
import type { Family } from './world'

const reading: OperationName[] = [
  'travelQuery',
  'reimLineGet',
  'reimLineQuery',
  'loanAssignment',
  'cityAreaQuery',
  'bankQuery',
  'deptGet',
  'deptQuery',
  'cityList',
  'citySearch',
  'orgQuery',
  'orgCodeGet',
  'flyCityQuery',
  'flyAvailableFlights',
  'flyOrderStatus',
  'flyRecordQuery',
  'hotelTheme',
  'hotelCityQuery',
  'hotelQueryCity',
  'hotelQueryDistrict',
  'hotelQueryProvince',
  'hotelExamine',
  'hotelOrderDetail',
  'mealCityQuery',
  'myLodgingQuery',
  'quotaCurrent',
  'compnayDetail',
]

const changing: OperationName[] = [
  'travelApproval',
  'loanApproval',
  'reimApproval',
  'orgAdd',
  'flyGoBackOrder',
  'flyOrderPay',
  'flyOrderApproval',
  'hotelApproval',
  'quotaConfirm',
]

export const unused: Family = (): Operations =>
  Object.fromEntries([
    ...reading.map((name) => [name, () => ok({})]),
    ...changing.map((name) => [
      name,
      () => {
        throw refuse('state')
      },
    ]),
  ])
