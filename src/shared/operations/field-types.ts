// What the fields of the server's answers are. Servers send codes as numbers and amounts as texts, while pages compare
// the ones and reckon with the others: the API brings every answer to the types of its records by this table. What
// doesn't stand here is a text. The type check finds a field that is missing, and one that no record has any more; days
// are texts for it, and nobody but this table knows them.
import type { Flag } from '../codes/flags'
import type { DataOf, OperationName } from './index'

/** A flag is an answer as a text, "1" or "0". What may be a text besides is told in words by some servers. */
type Kind = 'number' | 'boolean' | 'flag' | 'number or text' | 'boolean or text'

type Plain = string | number | boolean | undefined
type KindOf<Value> = ['1', Value] extends [Value, Flag | '' | undefined]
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

/** All fields of an answer, each with the field or operation whose record holds it. */
type FieldsIn<Value, Name, Holder = ''> = [Value] extends [Plain]
  ? { name: Name; holder: Holder; kind: KindOf<Value> }
  : Value extends Plain
    ? never
    : Value extends readonly (infer Item)[]
      ? FieldsIn<Item, Name, Holder>
      : // A record may hold some of its own type, as a company does its parts: those tell nothing new.
        Name extends Holder
        ? never
        : { [Inner in keyof Value]-?: FieldsIn<Value[Inner], Inner, Name> }[keyof Value]

type Field = { [Name in OperationName]: FieldsIn<DataOf<Name>, Name> }[OperationName]
/** Where a server names the fields itself, as of a company's own tables, they stand in no list. */
type Named<Each extends Field> = Each extends { name: infer Name }
  ? string extends Name
    ? never
    : Each
  : never
type ByName = { [Each in Field as Each['name']]: Each }
type Listed = Extract<Field, { kind: Kind }>['name']

/** The kind of these fields; never where they are of several. */
type KindOfAll<Fields extends Field, Kinds = Fields['kind']> = {
  [Each in Fields['kind']]: [Kinds] extends [Each] ? Each : never
}[Fields['kind']]
/** A name that stands for several kinds has each by its holder. */
type KindsOf<Fields extends Field> = [KindOfAll<Fields>] extends [never]
  ? {
      readonly [Holder in Extract<Fields, { kind: Kind }>['holder']]: KindOfAll<
        Extract<Fields, { holder: Holder }>
      >
    }
  : KindOfAll<Fields>

/** What pages only give back to the server stays as it came. */
export const unconverted = ['orgIds', 'sysUserRoles'] as const satisfies (keyof DataOf<'userGet'>)[]

/** Texts that are days, and never have a time. */
type Days = {
  readonly [Name in Exclude<Named<Field>['name'], Listed>]?:
    'day' | { readonly [Holder in ByName[Name]['holder']]?: 'day' }
}

export const fieldTypes: { readonly [Name in Listed]: KindsOf<ByName[Name]> } & Days = {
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
