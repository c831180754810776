// Checked invoices I…0101 to I…0114, one every fifth day back, and six mere pictures.
import { drawing } from '../drawing'
import { invoiceData } from '../invoices'
import type { World } from '../world'

const goods: [seller: string, goods: string][] = [
  ['示例酒店', '住宿服务'],
  ['示例餐厅', '餐饮服务'],
  ['示例文具店', '办公用品'],
]
const kinds = [
  [10, '增值税专用发票'],
  [20, '增值税普通发票'],
  [30, '增值税电子普通发票'],
] as const

/** amounts without tax, and where an invoice belongs to a record, its kind and goods as the record has them */
const invoices: [amount: number, kind?: number, goods?: number][] = [
  [1000],
  [254.72],
  [88.5],
  [1981.13],
  [1000, 0, 0],
  [168],
  [720],
  [96.23],
  [518.87],
  [430],
  [75.47],
  [132],
  [1132.08, 1, 2],
  [305.66],
]

export function seedReceipts({ tables, clock, files, org }: World): void {
  const applyBy = 'u-1001'
  const buyer = org.company('o-1').orgName
  for (let n = 1; n <= 20; n++) {
    const [amount, kind = (n - 1) % 3, good = (n - 1) % 3] = invoices[n - 1] ?? []
    const days = (n - 1) * 5 + 1
    const [category, title] = kinds[kind]
    const typed = {
      code: '900000000101',
      no: String(100 + n).padStart(8, '0'),
      vcode: '123456',
      date: clock.day(-days),
    }
    const data = amount ? invoiceData(buyer, { ...typed, amount }, goods[good]) : undefined
    const fileKey = `bill-${n}`
    files.draw(
      fileKey,
      drawing(fileKey, { title: data ? title : '票据', line: data ? `￥${data.summaryAmount}` : '' }),
      applyBy,
    )
    tables.receipts.push({
      fileId: `I${20_240_100 + n}`,
      applyBy,
      fileKey,
      createTime: clock.at(data ? -days : n - 22, '10:20:00'),
      checkResult: data ? '1' : '',
      ...(data && { invoice: { category, data } }),
    })
  }
}
