// Sample consumption records that are in no claim. Most of them belong to u-1001.
import { InvoiceKind } from '#domain/codes/invoices'
import { AutoState, ChangeState, CostKind, Delegation } from '#domain/codes/lines'
import type { World } from '../world'
import { addRecord, type RecordSeed } from './records'

type Seed = Omit<RecordSeed, 'days'>

const own: Seed[] = [
  {
    item: CostKind.flight,
    amount: 1180,
    direction: 'there',
    company: true,
    flightNo: 'XA1303',
    modifyState: ChangeState.locked,
    modifyItemState: ChangeState.locked,
    modifyAmountState: ChangeState.locked,
  },
  { item: CostKind.flight, amount: 1090, direction: 'back' },
  { item: CostKind.train, amount: 553.5, direction: 'there', withUsers: ['u-1006'] },
  { item: CostKind.coach, amount: 120, endPoint: '天津' },
  { item: CostKind.car, amount: 0 },
  { item: CostKind.courier, amount: 23 },
  { item: CostKind.allowance, amount: 200 },
  { item: CostKind.office, amount: 315.8 },
  { item: CostKind.phone, amount: 100 },
  { item: CostKind.localTravel, amount: 36 },
  { item: CostKind.localTravel, amount: 52.5 },
  { item: CostKind.localTravel, amount: 18 },
  { item: CostKind.meal, amount: 268, files: ['I20240115', 'I20240116', 'I20240117'] },
  { item: CostKind.insurance, amount: 30, company: true },
  { item: CostKind.ticketChange, amount: 150 },
  { item: CostKind.handling, amount: 5 },
  {
    item: CostKind.stay,
    amount: 1060,
    invoiceKind: InvoiceKind.special,
    invoiceTax: 60,
    invoiceId: 'I20240105',
  },
  { item: CostKind.welfare, amount: 300 },
  { item: CostKind.training, amount: 1500 },
  { item: CostKind.repair, amount: 260 },
  { item: CostKind.other, amount: 75, acntDeptId: 'd-3' },
  { item: CostKind.meal, amount: 96, delegateStatus: Delegation.handedOver },
  // The records from here on are incomplete, so they can't be claimed yet.
  { item: CostKind.stay, amount: 480, travelCity: '', hotelName: '' },
  { item: CostKind.flight, amount: 0, direction: 'there', autoStatus: AutoState.created },
  { item: CostKind.train, amount: 0, startPoint: '', endPoint: '' },
  { item: CostKind.meal, amount: 66, lineDate: '' },
  { item: CostKind.insurance, amount: 20, insuranceType: '' },
  { item: CostKind.ticketChange, amount: 80, flightRoute: '' },
]

const others: [userId: string, records: Seed[]][] = [
  [
    'u-1010',
    [
      { item: CostKind.meal, amount: 45 },
      { item: CostKind.localTravel, amount: 28 },
      { item: CostKind.office, amount: 130 },
    ],
  ],
  [
    'u-1002',
    [
      { item: CostKind.meal, amount: 320 },
      { item: CostKind.train, amount: 553, direction: 'there' },
    ],
  ],
]

/** Adds the sample consumption records that are in no claim. Call it after `seedPeople`. */
export function seedConsumption(world: World): void {
  for (const [index, seed] of own.entries())
    addRecord(world, `X${1001 + index}`, 'u-1001', { ...seed, days: 2 + 3 * index })
  for (const [userId, records] of others)
    for (const [index, seed] of records.entries())
      addRecord(world, `X${userId.slice(2)}${index + 1}`, userId, { ...seed, days: 3 + 4 * index })
}
