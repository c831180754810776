// The types of the fields in the server's responses. Servers may send codes as numbers and amounts as texts, but pages
// need codes as texts and amounts as numbers. So `api` converts every response by this table. Fields that aren't listed
// are texts.
//
// `npm run check` finds fields that are missing here, and fields that no record has any more. Add fields of the type
// 'day' yourself: the check can't find them, because the records have days as `string`, like other texts.
import type { Flag } from '../codes/flags'
import type { DataOf, OperationName } from '../operations'

/**
 * The type of a field:
 * - 'flag': the text "1" or "0"
 * - 'number or text': for example a tax rate, which can also be the text 免税
 * - 'boolean or text': only for `meal`, which is true, false or a text such as 有餐食
 */
type FieldType = 'number' | 'boolean' | 'flag' | 'number or text' | 'boolean or text'

type Plain = string | number | boolean | undefined
type TypeOf<Value> = ['1', Value] extends [Value, Flag | '' | undefined]
  ? 'flag'
  : [Value] extends [string | undefined]
    ? 'text'
    : [Value] extends [number | '' | '0' | undefined]
      ? 'number'
      : [Value] extends [boolean | undefined]
        ? 'boolean'
        : [Value] extends [number | string | undefined]
          ? 'number or text'
          : 'boolean or text'

/**
 * All fields of a response, as a union. The field `area` in the list `rooms` is
 * `{ name: 'area', parent: 'rooms', type: 'number or text' }`.
 */
type FieldsIn<Value, Name, Parent = ''> = [Value] extends [Plain]
  ? { name: Name; parent: Parent; type: TypeOf<Value> }
  : Value extends Plain
    ? never
    : Value extends readonly (infer Item)[]
      ? FieldsIn<Item, Name, Parent>
      : // A record can contain records of its own type, as an `OrgNode` does: don't repeat their fields.
        Name extends Parent
        ? never
        : { [Inner in keyof Value]-?: FieldsIn<Value[Inner], Inner, Name> }[keyof Value]

type Field = { [Name in OperationName]: FieldsIn<DataOf<Name>, Name> }[OperationName]
/** Leaves out the fields of a `Record<string, …>`, because they can have any name. */
type WithFixedName<Each extends Field> = Each extends { name: infer Name }
  ? string extends Name
    ? never
    : Each
  : never
type ByName = { [Each in Field as Each['name']]: Each }
type Listed = Extract<Field, { type: FieldType }>['name']

/** The type of `Fields` if all of them have the same type, otherwise `never`. */
type CommonType<Fields extends Field, Types = Fields['type']> = {
  [Each in Fields['type']]: [Types] extends [Each] ? Each : never
}[Fields['type']]
/** An entry in `fieldTypes`: 'number', or `{ rooms: 'number' }` if the field is a number only in the list `rooms`. */
type TypesOf<Fields extends Field> = [CommonType<Fields>] extends [never]
  ? {
      readonly [Parent in Extract<Fields, { type: FieldType }>['parent']]: CommonType<
        Extract<Fields, { parent: Parent }>
      >
    }
  : CommonType<Fields>

/** The fields of `userGet` that `api` leaves as the server has sent them, because `userUpdate` sends them back. */
export const unconverted = ['orgIds', 'sysUserRoles'] as const satisfies (keyof DataOf<'userGet'>)[]

/** The entries for days, such as `birthday: 'day'`. They are optional: for the type checker, days are just texts. */
type Days = {
  readonly [Name in Exclude<WithFixedName<Field>['name'], Listed>]?:
    'day' | { readonly [Parent in ByName[Name]['parent']]?: 'day' }
}

/**
 * The types of the fields in responses, by field name. Some types apply only in one place:
 * - `date: { nightlyRates: 'day' }`: `date` is a day, but only in the rows of the list `nightlyRates`.
 * - `overProf: { costCheck: 'number' }`: `overProf` is a number, but only in the response of `costCheck`.
 */
export const fieldTypes: { readonly [Name in Listed]: TypesOf<ByName[Name]> } & Days = {
  accountingUnitState: 'flag',
  actualAmount: 'number',
  airportTax: 'number',
  allowanceAmount: 'number',
  amount: 'number',
  APPLY_PROGRESS: { types: 'number' },
  applyQuota: 'number',
  area: { rooms: 'number or text' },
  arf: 'number',
  arrDate: 'day',
  arrivalDate: 'day',
  ASSIGNMENT: { types: 'number' },
  assignmentCount: 'number',
  attendNumber: 'number',
  averageCost: 'number',
  averageRate: 'number',
  balance: 'number',
  barePrice: 'number',
  bgtType: 'flag',
  billAmount: 'number',
  birthday: 'day',
  breakfastCount: 'number',
  capcity: 'number',
  category: { billCheck: 'number', qrCodeQuery: 'number', reimFileGet: 'number' },
  change: 'boolean',
  changeFee: 'number',
  changePayPrice: 'number',
  changePercentAfter: 'number',
  changePercentBefore: 'number',
  checkResult: 'flag',
  codeShare: 'boolean',
  completeCount: 'number',
  count: 'number',
  currentAlloment: 'number',
  date: { nightlyRates: 'day' },
  datedateNum: 'day',
  day: 'day',
  deductFeesAfter: 'number',
  deductFeesBefore: 'number',
  deductNumAfter: 'number',
  delegateStatus: 'flag',
  deleteReason: 'flag',
  departureDate: 'day',
  depDate: 'day',
  deptDate: 'day',
  detailAmount: 'number',
  discount: 'number',
  endDate: 'day',
  endDay: 'day',
  endTime: { temTravelTrip: 'day' },
  establishmentDate: 'day',
  extAttr: 'flag',
  extattr1: 'flag',
  extattr3: 'flag',
  fillState: 'flag',
  flag: 'boolean',
  fltType: 'flag',
  fuelTax: 'number',
  hasBathtub: 'boolean',
  hasBlower: 'boolean',
  hasBottleWater: 'boolean',
  hasFridge: 'boolean',
  hasMicrowave: 'boolean',
  hasSafeBox: 'boolean',
  hasTV: 'boolean',
  hasWindow: 'boolean',
  hotelDays: 'number',
  hotelOrderCheck: 'boolean',
  hour: 'number',
  infoKind: 'flag',
  inPrsAmount: 'number',
  inPrsCount: 'number',
  invoiceTax: 'number',
  isAmountGuarantee: 'boolean',
  isCompelUpdate: 'flag',
  isReserved: 'flag',
  isTimeGuarantee: 'boolean',
  isTomorrow: 'boolean',
  isUpdate: 'flag',
  latitude: 'number',
  lineCount: 'number',
  lineType: 'flag',
  loanAmount: 'number',
  loanBalance: 'number',
  loanTotal: 'number',
  longitude: 'number',
  lowRate: 'number',
  matterAmount: 'number',
  meal: 'boolean or text',
  member: 'number',
  modifyAmountState: 'number',
  modifyItemState: 'number',
  modifyState: 'number',
  msgReadStatus: 'flag',
  needApprove: 'boolean',
  needReason: 'boolean',
  newParPrice: 'number',
  newSettlePrice: 'number',
  numberOfRooms: 'number',
  officialAmount: 'number',
  openFlag: 'boolean',
  overProf: {
    queryAllByApp: 'number',
    queryFrequentContacts: 'number',
    costCheck: 'number',
    customers: 'flag',
    passengerInfos: 'flag',
  },
  parPrice: 'number',
  payAmount: 'number',
  personalAmount: 'number',
  planeDiscount: 'number',
  planRepayDate: 'day',
  price: 'number',
  processingCount: 'number',
  quota: 'number',
  quotaEndDate: 'day',
  quotaType: 'flag',
  realTravelAllewanAmount: 'number or text',
  recordAmount: 'number',
  refundFee: 'number',
  refundPercentAfter: 'number',
  refundPercentBefore: 'number',
  refundPrice: 'number',
  reimAmount: 'number',
  reimPrsCount: 'number',
  remarks: { accountingCodeList: 'flag' },
  renovationDate: 'day',
  repayAmount: 'number',
  repayDate: 'day',
  repayingAmount: 'number',
  repayingCount: 'number',
  repayPrsCount: 'number',
  returnAmount: 'number',
  returnFee: 'number',
  roomTotalAmount: 'number',
  settlementPrice: 'number',
  settlePrice: 'number',
  showCancelBtn: 'boolean',
  size: 'number',
  startDate: 'day',
  startDay: 'day',
  startTime: { temTravelTrip: 'day' },
  stopNum: 'number',
  stopsNum: 'number',
  summaryAmount: 'number',
  SYS: { types: 'number' },
  SYS_ERR: { types: 'number' },
  taxAmount: 'number',
  taxRate: 'number or text',
  ticketPrice: 'number',
  time: { hotelPriceDetails: 'number' },
  timeCount: 'number',
  tof: 'number',
  totalAmount: 'number',
  totalCount: 'number',
  totalPrice: 'number',
  totalRate: 'number',
  travelAllewanAmount: 'number',
  travelAllewanDays: 'number',
  travelAllowanceAmount: 'number',
  travelStandard: 'number',
  travelType: 'flag',
  type: { flyQueryPerson: 'number', images: 'number', passengerInfos: 'flag', ticketChanges: 'flag' },
  unReadCount: 'number',
  zwbmkPosDiscount: 'number',
}
