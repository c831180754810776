// Receipts: checked invoices, and pictures.
import { sum } from '#domain/amounts'
import { lookUp } from '#domain/codes/code'
import { InvoiceCategory, notUsed, PictureState, TaxCheck } from '#domain/codes/invoices'
import { RetCode } from '#domain/codes/ret-code'
import type { Invoice, InvoiceData, InvoiceParty, InvoiceRow } from '#domain/records/invoice'
import type { ResponseRecord } from '#domain/records/response'
import { limits } from '#domain/rules/limits'
import { parseMoment } from '../clock'
import { defineHandlers } from '../operations'
import { ApiError, apiError, done, newestFirst, ok, orNotFound, paged } from '../responses'
import type { Employee, Receipt, Tables } from '../tables'
import type { World } from '../world'
import { activeClaimOf, isActiveClaim } from './active-claims'

type Checked = Receipt & Required<Pick<Receipt, 'invoice'>>

const party = (name: string, number: string): InvoiceParty => ({
  name,
  taxCode: `91000000${number}`,
  addressPhone: '示例路1号 010-00000000',
  accountBank: '示例银行北京分行营业部 9000000000',
})

/** the kinds of invoices, by the second value in an invoice's QR code */
const categories = {
  '01': InvoiceCategory.special,
  '04': InvoiceCategory.ordinary,
  '10': InvoiceCategory.electronic,
}

/** The seller and the goods of a simulated invoice, by the last digit of its number. */
const sellers: Record<string, [seller: string, goods: string]> = {
  1: ['示例酒店', '住宿服务'],
  2: ['示例餐厅', '餐饮服务'],
}

/**
 * Creates the data of a simulated invoice for the company with the name `buyer`. `typed` has the fields that the user
 * has typed or scanned: `date` as "2024-05-01", and `amount` without tax. The result's `summaryAmount` includes 6% tax.
 *
 * `seller` and `goods` are names. By default they depend on the last digit of the invoice's number: 1 is a hotel, 2 a
 * restaurant, and any other digit a stationery shop.
 */
export function invoiceData(
  buyer: string,
  typed: Pick<InvoiceData, 'code' | 'no' | 'vcode' | 'date' | 'amount'>,
  [seller, goods] = sellers[typed.no.slice(-1)] ?? ['示例文具店', '办公用品'],
): InvoiceData {
  const taxRate = 6
  const taxAmount = Math.round(typed.amount * taxRate) / 100
  return {
    ...typed,
    buyer: party(buyer, '0000000001'),
    saler: party(seller, '0000000002'),
    items: [{ specification: '', name: goods, amount: typed.amount, taxRate, taxAmount }],
    taxAmount,
    summaryAmount: sum(typed.amount, taxAmount),
    area: '北京',
    category: '',
    machineNo: '',
    status: '',
    remark: '',
  }
}

export const findReceipt = ({ receipts }: Tables, id: string) => receipts.find(({ fileId }) => fileId === id)

/**
 * Returns the user's own receipt with the id `fileId`, undefined if the id is unknown or the receipt is another user's.
 */
export function receiptOf(tables: Tables, { userId }: Employee, fileId: string): Receipt | undefined {
  const receipt = findReceipt(tables, fileId)
  return receipt?.applyBy === userId ? receipt : undefined
}

/** Returns the consumption records that use a receipt. */
const linesWith = ({ lines }: Tables, fileId: string) =>
  lines.filter(({ invoiceId, files }) => invoiceId === fileId || files.includes(fileId))

/** Returns the active claim to which a receipt is attached directly, not by a consumption record. */
const activeClaimWithFile = ({ claims }: Tables, fileId: string) =>
  claims.find((claim) => isActiveClaim(claim) && claim.reimFiles.some((file) => file.fileId === fileId))

/**
 * Returns the consumption record (`lineId`) and the active claim (`reimNo`) that use a receipt, each "0" if there is
 * none.
 */
function usageOf({ tables }: World, fileId: string): { lineId: string; reimNo: string } {
  const lineIds = linesWith(tables, fileId).map(({ lineId }) => lineId)
  const claim =
    activeClaimWithFile(tables, fileId) ??
    lineIds.map((lineId) => activeClaimOf(tables, lineId)).find((claim) => claim)
  return { lineId: lineIds[0] ?? notUsed, reimNo: claim?.reimNo ?? notUsed }
}

/**
 * Returns the ids of all receipts with the same invoice as the receipt `fileId`, including `fileId`. There are several
 * if colleagues have scanned the invoice too. [] for a picture that is no invoice.
 */
function sameInvoice(tables: Tables, fileId: string): string[] {
  const data = findReceipt(tables, fileId)?.invoice?.data
  return tables.receipts
    .filter(({ invoice }) => data && invoice?.data.code === data.code && invoice.data.no === data.no)
    .map((receipt) => receipt.fileId)
}

/**
 * Returns whether the invoice of a receipt is already used in a consumption record or an active claim, by the user or
 * by a colleague. `ignoredLineIds` has the ids of records that don't count: the record that is being saved, or the
 * records of the claim that is being submitted.
 *
 * Returns false for an unknown id, and for a picture that is no invoice: pictures can be used several times.
 */
export function isInvoiceUsed(tables: Tables, fileId: string, ignoredLineIds: string[]): boolean {
  return sameInvoice(tables, fileId).some(
    (same) =>
      linesWith(tables, same).some(({ lineId }) => !ignoredLineIds.includes(lineId)) ||
      activeClaimWithFile(tables, same),
  )
}

/**
 * Gives a receipt to the colleague who has taken over its consumption record. The colleague gets a copy if `giver`
 * still uses the receipt in another record, or if an active claim contains it.
 *
 * Before the call, make the colleague the record's owner (`applyBy`): otherwise the colleague always gets a copy. After
 * the call, store the returned receipt id in the record. An unknown `fileId` is returned unchanged.
 */
export function handOverReceipt(
  { tables, numbers }: World,
  fileId: string,
  giver: Employee,
  { userId: colleagueId }: Employee,
): string {
  const receipt = findReceipt(tables, fileId)
  if (!receipt) return fileId
  const isUsed =
    linesWith(tables, fileId).some(({ applyBy }) => applyBy === giver.userId) ||
    activeClaimWithFile(tables, fileId)
  if (isUsed) {
    const copy = { ...receipt, fileId: numbers.nextId('I'), applyBy: colleagueId }
    tables.receipts.push(copy)
    return copy.fileId
  }
  receipt.applyBy = colleagueId
  return fileId
}

export const invoices = defineHandlers((world) => {
  const { tables, org, clock, numbers, captcha, files } = world
  const own = ({ userId }: Employee) =>
    newestFirst(
      tables.receipts.filter(({ applyBy }) => applyBy === userId),
      (receipt) => receipt.createTime,
    )

  function toInvoice({ fileId, invoice }: Checked): Invoice {
    const usages = sameInvoice(tables, fileId).map((same) => usageOf(world, same))
    return {
      fileId,
      invoiceId: fileId,
      category: invoice.category,
      data: invoice.data,
      reimNo: usages.find(({ reimNo }) => reimNo !== notUsed)?.reimNo ?? notUsed,
      lineNo: usages.find(({ lineId }) => lineId !== notUsed)?.lineId ?? notUsed,
    }
  }

  function toRow({ fileId, fileKey, createTime, checkResult, invoice }: Receipt): InvoiceRow {
    return {
      fileId,
      invoiceId: fileId,
      invoiceTitle: invoice?.data.buyer.name ?? '',
      invoiceNo: invoice?.data.no ?? '',
      totalAmount: invoice?.data.summaryAmount ?? 0,
      invoiceCreateTime: createTime,
      checkResult,
      ...usageOf(world, fileId),
      fileType: 'image',
      resourcePath: fileKey,
    }
  }

  /**
   * Checks an invoice at the simulated tax office, stores it as a receipt and returns it. If the user already has this
   * invoice, returns the stored one. Throws an error for the user if the invoice's number ends with 9: the tax office
   * doesn't know these invoices.
   */
  function check(
    user: Employee,
    category: InvoiceCategory,
    typed: Parameters<typeof invoiceData>[1],
  ): ResponseRecord<Invoice> {
    const existing = own(user).find(
      (receipt): receipt is Checked =>
        receipt.invoice?.data.code === typed.code && receipt.invoice.data.no === typed.no,
    )
    if (existing) return ok(toInvoice(existing))
    if (typed.no.endsWith('9')) throw new ApiError('发票查验未通过', RetCode.notFound)
    const receipt: Checked = {
      fileId: numbers.nextId('I'),
      applyBy: user.userId,
      fileKey: '',
      createTime: clock.time(),
      checkResult: TaxCheck.passed,
      invoice: { category, data: invoiceData(org.company(user.orgId).orgName, typed) },
    }
    tables.receipts.push(receipt)
    return ok(toInvoice(receipt))
  }

  /** Returns the receipt of an uploaded picture. Creates the receipt if there is none yet. */
  function register(user: Employee, fileKey: string): Receipt {
    const stored = own(user).find((receipt) => receipt.fileKey === fileKey)
    if (stored) return stored
    const receipt: Receipt = {
      fileId: numbers.nextId('I'),
      applyBy: user.userId,
      fileKey,
      createTime: clock.time(),
      checkResult: TaxCheck.none,
    }
    tables.receipts.push(receipt)
    return receipt
  }

  return {
    billCheck({ user, body }) {
      const [code, no, date] = [
        body.text('code', limits.invoiceCode).trim(),
        body.text('no', 20).trim(),
        body.day('date'),
      ]
      const amount = body.amount('amount')
      if (!/^\d+$/.test(code) || !/^\d{8}$/.test(no) || !amount) throw apiError('badRequest')
      const captchaKey = body.text('captchaKey')
      captcha.check(captchaKey, body.text('captchaCode'))
      const response = check(user, InvoiceCategory.ordinary, {
        code,
        no,
        vcode: body.text('vCode', 20),
        date,
        amount,
      })
      captcha.invalidate(captchaKey)
      return response
    },

    // Checks the invoice in a QR code: "01,04,900000000001,00000082,100.00,20240501,123456". 100.00 is without tax.
    qrCodeQuery({ user, body }) {
      const [head, kind = '', code = '', no = '', amount = '', day = '', vcode = ''] = body
        .text('qrCode')
        .trim()
        .split(',')
      const category = lookUp(categories, kind)
      const date = day.replace(/^(\d{4})(\d{2})(\d{2})$/, '$1-$2-$3')
      const isValid =
        /^\d+$/.test(code) && /^\d{8}$/.test(no) && /^\d+(\.\d{1,2})?$/.test(amount) && parseMoment(date)
      if (head !== '01' || !category || !isValid) throw new ApiError('无法识别的发票二维码')
      return check(user, category, { code, no, vcode, date, amount: Number(amount) })
    },

    reimFileGet({ user, body }) {
      const receipt = own(user).find(
        (receipt): receipt is Checked => receipt.fileId === body.text('fileId') && Boolean(receipt.invoice),
      )
      return ok(toInvoice(orNotFound(receipt)))
    },

    // Returns a list of the user's receipts. The field `reimNo` selects the list:
    // - missing: checked invoices
    // - "1": pictures in active claims
    // - "0": all other pictures
    reimfileQuery({ user, body }) {
      const isClaimed = body.has('reimNo')
        ? body.code('reimNo', PictureState) === PictureState.claimed
        : undefined
      const rows = own(user)
        .filter((receipt) => (isClaimed === undefined ? receipt.invoice : receipt.fileKey))
        .map(toRow)
        .filter(({ reimNo }) => isClaimed === undefined || (reimNo !== notUsed) === isClaimed)
      return ok(paged(body, rows))
    },

    reimUpload({ user, body }) {
      const keys = body.list('items').map((file) => file.text('fileKey'))
      if (!keys.length || !keys.every((key) => files.owns(user, key))) throw apiError('badRequest')
      return ok(keys.map((fileKey) => register(user, fileKey).fileId))
    },

    reimDelete({ user, body }) {
      const fileId = body.text('invoiceId') || body.text('fileId')
      if (!receiptOf(tables, user, fileId)) throw apiError('notFound')
      const { lineId, reimNo } = usageOf(world, fileId)
      if (lineId !== notUsed || reimNo !== notUsed) throw new ApiError('该发票已被使用，不能删除')
      tables.receipts = tables.receipts.filter((receipt) => receipt.fileId !== fileId)
      return done('删除成功')
    },
  }
})
