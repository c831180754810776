// The kinds of cost: how each is drawn, and what a consumption record of it tells.
import type { CodeNames } from '../../shared'
import { insuranceNames } from '../../shared/business/insurance'
import type { InsuranceType } from '../../shared/codes/insurance'
import { InvoiceKind } from '../../shared/codes/invoices'
import { CostKind, Payer } from '../../shared/codes/lines'
import type { TagTone } from '../../shared/tones'

/** What only some kinds tell. The time is that of a departure. */
export type Field =
  | 'tripDir'
  | 'wentPlace'
  | 'lineDate'
  | 'lineTime'
  | 'insuranceType'
  | 'flightRoute'
  | 'flightNo'
  | 'merchantName'
  | 'startPoint'
  | 'endPoint'
  | 'startDate'
  | 'endDate'
  | 'travelCity'
  | 'hotelName'
  | 'invoiceKind'
  | 'invoiceTax'

interface Kind {
  name: string
  icon: string
  /** what a record is called that has no name of its own */
  title?: string
  /** what its records tell; without it their day alone */
  tells?: Field[]
  /** where records that want something are counted up, some are told in other words; the rest without any */
  reminder?: { name: string; icon: string }
}

const journey: Field[] = ['tripDir', 'lineDate', 'lineTime', 'startPoint', 'endPoint']

const kinds: Record<CostKind, Kind> = {
  [CostKind.flight]: {
    name: '机票',
    icon: 'consume_fly.png',
    tells: journey,
    reminder: { name: '飞机票 ', icon: 'manager_plane.png' },
  },
  [CostKind.train]: {
    name: '火车',
    icon: 'consume_train.png',
    tells: journey,
    reminder: { name: '高铁火车', icon: 'consume_train.png' },
  },
  [CostKind.coach]: { name: '车船票', icon: 'consume_carOrBoard.png', tells: journey },
  [CostKind.car]: { name: '车辆使用', icon: 'consume_usecar.png' },
  [CostKind.courier]: { name: '快递', icon: 'consume_express.png', title: '快递费' },
  [CostKind.allowance]: { name: '补助', icon: 'consume_allowance.png', title: '补助' },
  [CostKind.office]: { name: '办公', icon: 'consume_office.png', title: '办公费用' },
  [CostKind.phone]: { name: '通讯', icon: 'consume_phone.png', title: '通讯费' },
  [CostKind.localTravel]: {
    name: '交通',
    icon: 'consume_traffic.png',
    tells: ['wentPlace', 'lineDate', 'startPoint', 'endPoint'],
  },
  [CostKind.meal]: {
    name: '餐饮',
    icon: 'consume_meal.png',
    tells: ['lineDate', 'merchantName'],
    reminder: { name: '餐饮 ', icon: 'manager_meal.png' },
  },
  [CostKind.insurance]: {
    name: '保险',
    icon: 'consume_safe.png',
    tells: ['lineDate', 'insuranceType', 'flightRoute'],
    reminder: { name: '保险费', icon: 'manager_insurance.png' },
  },
  [CostKind.ticketChange]: {
    name: '退改',
    icon: 'consume_change.png',
    title: '退改费',
    tells: ['lineDate', 'flightRoute', 'flightNo'],
    reminder: { name: '退改服务费', icon: 'manager_change.png' },
  },
  [CostKind.handling]: { name: '手续费', icon: 'booking_icon.png' },
  [CostKind.stay]: {
    name: '住宿',
    icon: 'consume_hotel.png',
    tells: ['startDate', 'endDate', 'travelCity', 'hotelName', 'invoiceKind'],
    reminder: { name: '酒店 ', icon: 'manager_hotel.png' },
  },
  [CostKind.welfare]: { name: '福利', icon: 'consume_fuli.png', title: '福利费' },
  [CostKind.training]: { name: '培训费', icon: 'train_icon.png' },
  [CostKind.repair]: { name: '维修费', icon: 'repair_icon.png' },
  [CostKind.other]: { name: '其他', icon: 'consume_other.png' },
}
/** Nothing for a kind that the company has added since. */
export const kindOf = (reimItem: CostKind | ''): Kind | undefined => (reimItem ? kinds[reimItem] : undefined)

type Told = { reimItem: CostKind | ''; invoiceKind: InvoiceKind | '' }
/** Whether a record tells this. The tax stands on special invoices of hotels only. */
export function tells({ reimItem, invoiceKind }: Told, field: Field): boolean {
  if (field === 'invoiceTax') return reimItem === CostKind.stay && invoiceKind === InvoiceKind.special
  return (kindOf(reimItem)?.tells ?? ['lineDate']).includes(field)
}

/** Who has paid: the name in full and in a claim, the tag in a claim and the one in the list of records. */
export const payers = {
  [Payer.company]: {
    name: '公司支付',
    short: '公司',
    tone: 'companyLine',
    listTone: 'companyPaid',
  },
  [Payer.person]: {
    name: '个人支付',
    short: '个人',
    tone: 'ownLine',
    listTone: 'selfPaid',
  },
} as const satisfies Record<Payer, { tone: TagTone; listTone: TagTone; name: string; short: string }>
/** Whatever isn't the company's is the person's own. */
export const payerOf = (lineType: Payer) => payers[lineType === Payer.company ? lineType : Payer.person]
export const payerNames = {
  [Payer.company]: payers[Payer.company].name,
  [Payer.person]: payers[Payer.person].name,
}

/** The insurance that may have been bought with a ticket. */
export const insurances: CodeNames<InsuranceType> = Object.fromEntries(
  insuranceNames.map(({ type, label }) => [type, label]),
)
