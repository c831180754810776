// Makes consumption records for the sample: what a kind of expense needs is filled in, what matters is given.
import type { Clock } from '../clock'
import type { LineRow } from '../tables'
import type { World } from '../world'

export interface RecordSeed extends Partial<LineRow> {
  item: string
  amount: number
  /** so many days ago */
  days: number
  /** there or back, between 北京 and 上海 */
  way?: 'there' | 'back'
  /** paid by the company */
  company?: boolean
  /** further consumers beside the owner */
  withUsers?: string[]
}

const remarks: Partial<Record<string, string>> = {
  '11': '客户现场调研',
  '12': '客户现场调研',
  '17': '会议室用品',
  '19': '到客户公司开会',
  '20': '项目讨论用餐',
  '30': '会议期间住宿',
}

/** What the kind of an expense adds. */
function details(item: string, days: number, way: RecordSeed['way'], clock: Clock): Partial<LineRow> {
  const day = clock.day(-days)
  const [startPoint, endPoint] = way === 'back' ? ['上海', '北京'] : ['北京', '上海']
  switch (item) {
    case '11':
    case '12':
    case '13':
      return {
        lineDate: `${day} ${way === 'back' ? '17:40' : '08:30'}:00`,
        startPoint,
        endPoint,
        tripDir: way === 'there' ? '1' : way === 'back' ? '2' : '',
      }
    case '19':
      return { lineDate: day, wentPlace: '示例客户公司', startPoint: '公司', endPoint: '客户现场' }
    case '20':
      return { lineDate: day, merchantName: '示例餐厅' }
    case '21':
      return { lineDate: day, insuranceType: '1', flightRoute: '北京-上海' }
    case '22':
      return { lineDate: day, flightRoute: '北京-上海', flightNo: 'XA1303' }
    case '30':
      return {
        startDate: day,
        endDate: clock.day(2 - days),
        travelCity: '上海',
        hotelName: '示例酒店',
        invoiceKind: '2',
      }
    default:
      return { lineDate: day }
  }
}

export function addRecord(world: World, lineId: string, applyBy: string, seed: RecordSeed): LineRow {
  const { item, amount, days, way, company, withUsers = [], ...given } = seed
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
    lineType: company ? '0' : '1',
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
    modifyState: 1,
    modifyItemState: 1,
    autoStatus: '',
    delegateStatus: '',
    ...details(item, days, way, clock),
    ...given,
  }
  tables.lines.push(line)
  return line
}
