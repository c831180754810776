// The types of the fields in the server's responses. Servers send codes as numbers and amounts as texts, but pages
// compare codes as texts and calculate with amounts. So `api` converts every response to the types of its records, by
// this table. A field that isn't listed is a text. `npm run check` finds fields that are missing here, and fields that
// no record has any more. But it doesn't notice if a 'day' is missing, because the records have days as `string`, like
// other texts.
import type { Flag } from '../codes/flags'
import type { DataOf, OperationName } from './index'

/**
 * A 'flag' is "1" or "0". The type 'number or text' is for fields such as a tax rate, which can also be 免税. 'boolean
 * or text' is for a flight's meal: some servers describe the meal, others only send whether there is one.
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

/** All fields of a response. `parent` is the field or the operation whose record contains the field. */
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
/** `Each` if the field has a fixed name; `never` if only the server knows the name, as for codes in a code table. */
type WithFixedName<Each extends Field> = Each extends { name: infer Name }
  ? string extends Name
    ? never
    : Each
  : never
type ByName = { [Each in Field as Each['name']]: Each }
type Listed = Extract<Field, { type: FieldType }>['name']

/** The type that all of `Fields` have; `never` if their types differ. */
type CommonType<Fields extends Field, Types = Fields['type']> = {
  [Each in Fields['type']]: [Types] extends [Each] ? Each : never
}[Fields['type']]
/** The type of the fields that share a name. If their types differ, it is a table with the type for each parent. */
type TypesOf<Fields extends Field> = [CommonType<Fields>] extends [never]
  ? {
      readonly [Parent in Extract<Fields, { type: FieldType }>['parent']]: CommonType<
        Extract<Fields, { parent: Parent }>
      >
    }
  : CommonType<Fields>

/** Fields of `userGet` that `api` leaves as the server has sent them, because `userUpdate` sends them back. */
export const unconverted = ['orgIds', 'sysUserRoles'] as const satisfies (keyof DataOf<'userGet'>)[]

/**
 * The entries for fields that contain a day without a time. They are optional, because the type check can't tell a day
 * from another text.
 */
type Days = {
  readonly [Name in Exclude<WithFixedName<Field>['name'], Listed>]?:
    'day' | { readonly [Parent in ByName[Name]['parent']]?: 'day' }
}

/**
 * The types of the fields in responses, by field name. Fields that aren't listed are texts. If fields with the same
 * name have different types, they are listed by the field or operation that contains them: `area: { rooms: … }` is the
 * type of `area` in `rooms`.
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
