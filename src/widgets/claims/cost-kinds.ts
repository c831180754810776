// The kinds of cost: how each is drawn, and what a consumption record of it tells.
import type { HandedLine } from '@/shared/records/line'

interface Kind {
  name: string
  icon: string
  /** what a record is called that has no name of its own */
  title?: string
}

const kinds: Partial<Record<string, Kind>> = {
  '11': { name: '机票', icon: 'consume_fly' },
  '12': { name: '火车', icon: 'consume_train' },
  '13': { name: '车船票', icon: 'consume_carOrBoard' },
  '14': { name: '车辆使用', icon: 'consume_usecar' },
  '15': { name: '快递', icon: 'consume_express', title: '快递费' },
  '16': { name: '补助', icon: 'consume_allowance', title: '补助' },
  '17': { name: '办公', icon: 'consume_office', title: '办公费用' },
  '18': { name: '通讯', icon: 'consume_phone', title: '通讯费' },
  '19': { name: '交通', icon: 'consume_traffic' },
  '20': { name: '餐饮', icon: 'consume_meal' },
  '21': { name: '保险', icon: 'consume_safe' },
  '22': { name: '退改', icon: 'consume_change', title: '退改费' },
  '23': { name: '手续费', icon: 'booking_icon' },
  '30': { name: '住宿', icon: 'consume_hotel' },
  '31': { name: '福利', icon: 'consume_fuli', title: '福利费' },
  '32': { name: '培训费', icon: 'train_icon' },
  '33': { name: '维修费', icon: 'repair_icon' },
  '99': { name: '其他', icon: 'consume_other' },
}
export const kindOf = (reimItem: string): Kind | undefined => kinds[reimItem]

/** What only some kinds tell. The time is that of a departure. */
type Field = keyof HandedLine | 'lineTime'

const journey: Field[] = ['tripDir', 'lineDate', 'lineTime', 'startPoint', 'endPoint']
const fields: Partial<Record<string, Field[]>> = {
  '11': journey,
  '12': journey,
  '13': journey,
  '19': ['wentPlace', 'lineDate', 'startPoint', 'endPoint'],
  '20': ['lineDate', 'merchantName'],
  '21': ['lineDate', 'insuranceType', 'flightRoute'],
  '22': ['lineDate', 'flightRoute', 'flightNo'],
  '30': ['startDate', 'endDate', 'travelCity', 'hotelName', 'invoiceKind'],
}

/** Whether a record tells this. The tax stands on special invoices of hotels only. */
export function tells(record: Pick<HandedLine, 'reimItem' | 'invoiceKind'>, field: Field): boolean {
  if (field === 'invoiceTax') return record.reimItem === '30' && record.invoiceKind === '1'
  return (fields[record.reimItem] ?? ['lineDate']).includes(field)
}

/** Who paid, by the code. */
export const payers: Record<string, string> = { '0': '公司支付', '1': '个人支付' }

/** The tag that tells them apart in a claim. */
export const payerTags = {
  '0': { color: '#0073b1', edge: '#0073b1', background: '#f2faff' },
  '1': { color: '#fc8a5a', edge: '#f29b76', background: '#fff9f6' },
}

export const insurances: Record<string, string> = {
  '1': '航空意外险',
  '6': '航空延误险',
  '7': '航空组合险',
}
