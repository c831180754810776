// Operations that no page calls. Those that only read return an empty object. Those that would change something fail,
// so that the server never reports a change that it hasn't made.
import { defineHandlers } from './operations'
import { apiError, ok } from './responses'

const read = () => ok({})
const change = () => {
  throw apiError('wrongState')
}

export const unused = defineHandlers(() => ({
  travelQuery: read,
  reimLineGet: read,
  reimLineQuery: read,
  loanAssignment: read,
  cityAreaQuery: read,
  bankQuery: read,
  deptGet: read,
  deptQuery: read,
  cityList: read,
  citySearch: read,
  orgQuery: read,
  orgCodeGet: read,
  flyCityQuery: read,
  flyAvailableFlights: read,
  flyOrderStatus: read,
  flyRecordQuery: read,
  hotelTheme: read,
  hotelCityQuery: read,
  hotelQueryCity: read,
  hotelQueryDistrict: read,
  hotelQueryProvince: read,
  hotelExamine: read,
  hotelOrderDetail: read,
  mealCityQuery: read,
  myLodgingQuery: read,
  quotaCurrent: read,
  compnayDetail: read,

  travelApproval: change,
  loanApproval: change,
  reimApproval: change,
  orgAdd: change,
  flyGoBackOrder: change,
  flyOrderPay: change,
  flyOrderApproval: change,
  hotelApproval: change,
  quotaConfirm: change,

  // Each of these has the same path as another operation, whose handler responds instead.
  cityAlphabet: read,
  flyRefundRule: read,
  flyRechChange: change,
}))
