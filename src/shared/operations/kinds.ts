// What the fields of the server's answers are. Servers send codes as numbers and amounts as texts, while pages compare
// the ones and reckon with the others: the API brings every answer to the types of its records by this table. What
// doesn't stand here is a text. The type check finds a field that is missing, and one that no record has any more.
import type { DataOf, OperationName } from './index'

/** "as told" is for a field that says something else as a number than as a text. */
type Kind = 'number' | 'boolean' | 'as told'

type Plain = string | number | boolean | undefined
type KindOf<Value> = [Value] extends [string | undefined]
  ? 'text'
  : [Value] extends [number | '' | '0' | undefined]
    ? 'number'
    : [Value] extends [boolean | undefined]
      ? 'boolean'
      : 'as told'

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
export const carried = ['orgIds', 'sysUserRoles'] as const satisfies (keyof DataOf<'userGet'>)[]

/** Texts that are days, and never have a time. */
export const days = [
  'arrDate',
  'arrivalDate',
  'birthday',
  'depDate',
  'departureDate',
  'deptDate',
  'endDay',
  'establishmentDate',
  'planRepayDate',
  'quotaEndDate',
  'renovationDate',
  'repayDate',
  'startDay',
] as const satisfies Field['name'][]

export const kinds: { readonly [Name in Listed]: KindsOf<ByName[Name]> } = {
  actualAmount: 'number',
  airportTax: 'number',
  allowanceAmount: 'number',
  amount: 'number',
  APPLY_PROGRESS: { types: 'number' },
  applyQuota: 'number',
  area: { rooms: 'number' },
  arf: 'number',
  ASSIGNMENT: { types: 'number' },
  assignmentCount: 'number',
  attendNumber: 'number',
  averageCost: 'number',
  averageRate: 'number',
  balance: 'number',
  barePrice: 'number',
  billAmount: 'number',
  breakfastCount: 'number',
  capcity: 'number',
  category: { billCheck: 'number', qrCodeQuery: 'number', reimFileGet: 'number' },
  change: 'boolean',
  changeFee: 'number',
  changePayPrice: 'number',
  changePercentAfter: 'number',
  changePercentBefore: 'number',
  codeShare: 'boolean',
  completeCount: 'number',
  count: 'number',
  currentAlloment: 'number',
  deductFeesAfter: 'number',
  deductFeesBefore: 'number',
  deductNumAfter: 'number',
  detailAmount: 'number',
  discount: 'number',
  flag: 'boolean',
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
  inPrsAmount: 'number',
  inPrsCount: 'number',
  invoiceTax: 'number',
  isAmountGuarantee: 'boolean',
  isTimeGuarantee: 'boolean',
  isTomorrow: 'boolean',
  latitude: 'number',
  lineCount: 'number',
  loanAmount: 'number',
  loanBalance: 'number',
  loanTotal: 'number',
  longitude: 'number',
  lowRate: 'number',
  matterAmount: 'number',
  meal: { flightCabinSearch: 'boolean', flightItems: 'boolean' },
  member: 'number',
  modifyAmountState: 'number',
  modifyItemState: 'number',
  modifyState: 'number',
  needApprove: 'boolean',
  needReason: 'boolean',
  newParPrice: 'number',
  newSettlePrice: 'number',
  numberOfRooms: 'number',
  officialAmount: 'number',
  openFlag: 'boolean',
  overProf: { queryAllByApp: 'number', queryFrequentContacts: 'number', costCheck: 'number' },
  parPrice: 'number',
  payAmount: 'number',
  personalAmount: 'number',
  planeDiscount: 'number',
  price: 'number',
  processingCount: 'number',
  quota: 'number',
  realTravelAllewanAmount: 'as told',
  recordAmount: 'number',
  refundFee: 'number',
  refundPercentAfter: 'number',
  refundPercentBefore: 'number',
  refundPrice: 'number',
  reimAmount: 'number',
  reimPrsCount: 'number',
  repayAmount: 'number',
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
  stopNum: 'number',
  stopsNum: 'number',
  summaryAmount: 'number',
  SYS: { types: 'number' },
  SYS_ERR: 'number',
  taxAmount: 'number',
  taxRate: 'number',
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
  type: { flyQueryPerson: 'number', images: 'number' },
  unReadCount: 'number',
  zwbmkPosDiscount: 'number',
}
