// The sample receipts, numbered I20240101 to I20240120: 14 checked invoices, and six pictures without an invoice.
import { InvoiceCategory, TaxCheck } from '#domain/codes/invoices'
import { invoiceData } from '../claims/invoices'
import { drawing } from '../files/drawing'
import type { World } from '../world'

const goods: [seller: string, goods: string][] = [
  ['示例酒店', '住宿服务'],
  ['示例餐厅', '餐饮服务'],
  ['示例文具店', '办公用品'],
  ['示例航空公司', '旅客运输服务'],
]
const kinds = [
  [InvoiceCategory.special, '增值税专用发票'],
  [InvoiceCategory.ordinary, '增值税普通发票'],
  [InvoiceCategory.electronic, '增值税电子普通发票'],
] as const

/** A sample invoice. Set the optional fields only if the invoice must match a consumption record. */
interface Seed {
  /** the amount without tax */
  amount: number
  kindIndex?: number
  goodsIndex?: number
  /** how many days before the server's start the invoice was issued */
  days?: number
}

const invoices: Seed[] = [
  { amount: 1000 },
  { amount: 254.72 },
  { amount: 88.5 },
  { amount: 1981.13, goodsIndex: 0, days: 32 },
  { amount: 1000, kindIndex: 0, goodsIndex: 0, days: 48 },
  { amount: 168 },
  { amount: 720 },
  { amount: 96.23 },
  { amount: 518.87, goodsIndex: 3, days: 34 },
  { amount: 430 },
  { amount: 75.47 },
  { amount: 132 },
  { amount: 1132.08, kindIndex: 1, goodsIndex: 2, days: 47 },
  { amount: 305.66 },
]

/** Adds the sample receipts of u-1001: checked invoices and pictures. Call it after `seedPeople`. */
export function seedReceipts({ tables, clock, files, org }: World): void {
  const applyBy = 'u-1001'
  const buyer = org.company('o-1').orgName
  for (let n = 1; n <= 20; n++) {
    const seed: Partial<Seed> = invoices[n - 1] ?? {}
    const { amount, kindIndex = (n - 1) % 3, goodsIndex = (n - 1) % 3, days = (n - 1) * 5 + 1 } = seed
    const [category, title] = kinds[kindIndex]!
    const typed = {
      code: '900000000101',
      no: String(100 + n).padStart(8, '0'),
      vcode: '123456',
      date: clock.day(-days),
    }
    const data = amount ? invoiceData(buyer, { ...typed, amount }, goods[goodsIndex]) : undefined
    const fileKey = `bill-${n}`
    files.addDrawing(
      fileKey,
      drawing(fileKey, { title: data ? title : '票据', line: data ? `￥${data.summaryAmount}` : '' }),
      applyBy,
    )
    tables.receipts.push({
      fileId: `I${20_240_100 + n}`,
      applyBy,
      fileKey,
      createTime: clock.at(data ? -days : n - 22, '10:20:00'),
      checkResult: data ? TaxCheck.passed : TaxCheck.none,
      invoice: data && { category, data },
    })
  }
}
