// Operations of the table that no page calls. What only reads answers nothing; what would change something is refused,
// so that nothing is reported done that was not.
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

  // Each has its path from another operation, which answers there.
  cityAlphabet: read,
  flyRefundRule: read,
  flyRechChange: change,
}))
