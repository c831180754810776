// Free consumption records X1001 on, one every three days back, and a few of colleagues.
import type { World } from '../world'
import { addRecord, type RecordSeed } from './records'

type Seed = Omit<RecordSeed, 'days'>

const own: Seed[] = [
  {
    item: '11',
    amount: 1180,
    way: 'there',
    company: true,
    flightNo: 'XA1303',
    modifyState: 0,
    modifyItemState: 0,
  },
  { item: '11', amount: 1090, way: 'back' },
  { item: '12', amount: 553.5, way: 'there', withUsers: ['u-1006'] },
  { item: '13', amount: 120, endPoint: '天津' },
  { item: '14', amount: 0 },
  { item: '15', amount: 23 },
  { item: '16', amount: 200 },
  { item: '17', amount: 315.8 },
  { item: '18', amount: 100 },
  { item: '19', amount: 36 },
  { item: '19', amount: 52.5 },
  { item: '19', amount: 18 },
  { item: '20', amount: 268, files: ['I20240115', 'I20240116', 'I20240117'] },
  { item: '21', amount: 30, company: true },
  { item: '22', amount: 150 },
  { item: '23', amount: 5 },
  { item: '30', amount: 1060, invoiceKind: '1', invoiceTax: 60, invoiceId: 'I20240105' },
  { item: '31', amount: 300 },
  { item: '32', amount: 1500 },
  { item: '33', amount: 260 },
  { item: '99', amount: 75, acntDeptId: 'd-3' },
  { item: '20', amount: 96, delegateStatus: '1' },
  // still to be completed
  { item: '30', amount: 480, travelCity: '', hotelName: '' },
  { item: '11', amount: 0, way: 'there', autoStatus: '1' },
  { item: '12', amount: 0, startPoint: '', endPoint: '' },
  { item: '20', amount: 66, lineDate: '' },
  { item: '21', amount: 20, insuranceType: '' },
  { item: '22', amount: 80, flightRoute: '' },
]

const others: [userId: string, records: Seed[]][] = [
  [
    'u-1010',
    [
      { item: '20', amount: 45 },
      { item: '19', amount: 28 },
      { item: '17', amount: 130 },
    ],
  ],
  [
    'u-1002',
    [
      { item: '20', amount: 320 },
      { item: '12', amount: 553, way: 'there' },
    ],
  ],
]

export function seedConsumption(world: World): void {
  for (const [index, seed] of own.entries())
    addRecord(world, `X${1001 + index}`, 'u-1001', { ...seed, days: 2 + 3 * index })
  for (const [userId, records] of others)
    for (const [index, seed] of records.entries())
      addRecord(world, `X${userId.slice(2)}${index + 1}`, userId, { ...seed, days: 3 + 4 * index })
}
