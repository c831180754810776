import { InsuranceType } from '#domain/codes/insurance'
import { InvoiceKind } from '#domain/codes/invoices'
import { AutoState, ChangeState, CostKind, Delegation, Payer } from '#domain/codes/lines'
import { TripDirection } from '#domain/codes/trips'
import type { Clock } from '../clock'
import type { LineRow } from '../tables'
import type { World } from '../world'

export interface RecordSeed extends Partial<LineRow> {
  item: CostKind
  amount: number
  /** how many days before the server's start the money was spent */
  days: number
  /** for flights, trains and coaches: 'there' is from 北京 to 上海, 'back' is from 上海 to 北京 */
  direction?: 'there' | 'back'
  /** whether the company has paid, and not the employee */
  company?: boolean
  /** the user ids of the consumers besides the record's owner */
  withUsers?: string[]
}

const remarks: Partial<Record<CostKind, string>> = {
  [CostKind.flight]: '客户现场调研',
  [CostKind.train]: '客户现场调研',
  [CostKind.office]: '会议室用品',
  [CostKind.localTravel]: '到客户公司开会',
  [CostKind.meal]: '项目讨论用餐',
  [CostKind.stay]: '出差期间住宿',
}

/** Returns sample values for the fields that a cost kind needs, such as the hotel's name for a stay. */
function details(
  item: CostKind,
  days: number,
  direction: RecordSeed['direction'],
  clock: Clock,
): Partial<LineRow> {
  const day = clock.day(-days)
  const [startPoint, endPoint] = direction === 'back' ? ['上海', '北京'] : ['北京', '上海']
  switch (item) {
    case CostKind.flight:
    case CostKind.train:
    case CostKind.coach:
      return {
        lineDate: `${day} ${direction === 'back' ? '17:40' : '08:30'}:00`,
        startPoint,
        endPoint,
        tripDir: direction ? TripDirection[direction] : '',
      }
    case CostKind.localTravel:
      return { lineDate: day, wentPlace: '示例客户公司', startPoint: '公司', endPoint: '客户现场' }
    case CostKind.meal:
      return { lineDate: day, merchantName: '示例餐厅' }
    case CostKind.insurance:
      return { lineDate: day, insuranceType: InsuranceType.accident, flightRoute: '北京-上海' }
    case CostKind.ticketChange:
      return { lineDate: day, flightRoute: '北京-上海', flightNo: 'XA1303' }
    case CostKind.stay:
      return {
        startDate: day,
        endDate: clock.day(2 - days),
        travelCity: '上海',
        hotelName: '示例酒店',
        invoiceKind: InvoiceKind.ordinary,
      }
    default:
      return { lineDate: day }
  }
}

/**
 * Adds a consumption record of the user `applyBy` to the sample data, and returns it. Fields that are missing in `seed`
 * get sample values that fit the cost kind.
 */
export function addRecord(world: World, lineId: string, applyBy: string, seed: RecordSeed): LineRow {
  const { item, amount, days, direction, company, withUsers = [], ...fields } = seed
  const { tables, org, clock } = world
  const line: LineRow = {
    lineId,
    applyBy,
    createTime: clock.at(-days, '20:10:00'),
    invoiceId: '',
    reimItem: item,
    reimAmount: amount,
    lineDate: '',
    startDate: '',
    endDate: '',
    startPoint: '',
    endPoint: '',
    travelCity: '',
    hotelName: '',
    merchantName: '',
    flightNo: '',
    flightRoute: '',
    insuranceType: '',
    wentPlace: '',
    purpose: '',
    remarks: remarks[item] ?? '',
    tripDir: '',
    invoiceKind: '',
    invoiceTax: '',
    lineType: company ? Payer.company : Payer.person,
    retinues: [applyBy, ...withUsers].map((userId) => ({
      userId,
      userName: org.userName(userId),
      relatedNo: '',
    })),
    files: [],
    acntDeptId: org.staff(applyBy)!.dept!.deptId,
    temReimburseAccountings: [
      {
        accountingType: 'PROJECT',
        accountingTypeName: '项目',
        accountingCode: 'PJ01',
        accountingName: '项目一',
      },
    ],
    modifyState: ChangeState.open,
    modifyItemState: ChangeState.open,
    modifyAmountState: ChangeState.open,
    autoStatus: AutoState.none,
    delegateStatus: Delegation.none,
    ...details(item, days, direction, clock),
    ...fields,
  }
  tables.lines.push(line)
  return line
}
