// The names and icons of cost kinds, and the names and tag colours of the two payers.
import { insuranceNames, type InsuranceType } from '#domain/codes/insurance'
import { CostKind, Payer } from '#domain/codes/lines'
import type { CodeNames } from '#domain/records/shared'
import type { TagTone } from '../tones'

interface Kind {
  name: string
  icon: string
  /** The title of a record in a list. Undefined if it has no title, or one of its own, such as the route. */
  title?: string
  /** the name and icon of this cost kind in the list of incomplete records on the management page */
  reminder?: { name: string; icon: string }
}

const kinds: Record<CostKind, Kind> = {
  [CostKind.flight]: {
    name: '机票',
    icon: 'consume_fly.png',
    reminder: { name: '飞机票 ', icon: 'manager_plane.png' },
  },
  [CostKind.train]: {
    name: '火车',
    icon: 'consume_train.png',
    reminder: { name: '高铁火车', icon: 'consume_train.png' },
  },
  [CostKind.coach]: { name: '车船票', icon: 'consume_carOrBoard.png' },
  [CostKind.car]: { name: '车辆使用', icon: 'consume_usecar.png' },
  [CostKind.courier]: { name: '快递', icon: 'consume_express.png', title: '快递费' },
  [CostKind.allowance]: { name: '补助', icon: 'consume_allowance.png', title: '补助' },
  [CostKind.office]: { name: '办公', icon: 'consume_office.png', title: '办公费用' },
  [CostKind.phone]: { name: '通讯', icon: 'consume_phone.png', title: '通讯费' },
  [CostKind.localTravel]: { name: '交通', icon: 'consume_traffic.png' },
  [CostKind.meal]: {
    name: '餐饮',
    icon: 'consume_meal.png',
    reminder: { name: '餐饮 ', icon: 'manager_meal.png' },
  },
  [CostKind.insurance]: {
    name: '保险',
    icon: 'consume_safe.png',
    reminder: { name: '保险费', icon: 'manager_insurance.png' },
  },
  [CostKind.ticketChange]: {
    name: '退改',
    icon: 'consume_change.png',
    title: '退改费',
    reminder: { name: '退改服务费', icon: 'manager_change.png' },
  },
  [CostKind.handling]: { name: '手续费', icon: 'booking_icon.png' },
  [CostKind.stay]: {
    name: '住宿',
    icon: 'consume_hotel.png',
    reminder: { name: '酒店 ', icon: 'manager_hotel.png' },
  },
  [CostKind.welfare]: { name: '福利', icon: 'consume_fuli.png', title: '福利费' },
  [CostKind.training]: { name: '培训费', icon: 'train_icon.png' },
  [CostKind.repair]: { name: '维修费', icon: 'repair_icon.png' },
  [CostKind.other]: { name: '其他', icon: 'consume_other.png' },
}
/** Returns the names and icons of a cost kind; undefined for "" and for a kind that the company has added. */
export const kindOf = (reimItem: CostKind | ''): Kind | undefined => (reimItem ? kinds[reimItem] : undefined)

/**
 * The texts and tag colours for the payer of a consumption record. The lines of a claim show the text `short`, all
 * other places `name`. Claims use the colour `tone`, the list of consumption records uses `listTone`.
 */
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
/** Returns the texts and tag colours for the payer of a record. An unknown code counts as the employee. */
export const payerOf = (lineType: Payer) => payers[lineType === Payer.company ? lineType : Payer.person]
export const payerNames = {
  [Payer.company]: payers[Payer.company].name,
  [Payer.person]: payers[Payer.person].name,
}

export const insurances: CodeNames<InsuranceType> = insuranceNames
