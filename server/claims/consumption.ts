// Consumption records. The owner can change a record until an active claim contains it, except its locked fields.
import { assign } from '#domain/assign'
import { Scene } from '#domain/codes/accounting'
import { InsuranceType } from '#domain/codes/insurance'
import { InvoiceKind } from '#domain/codes/invoices'
import {
  AutoState,
  ChangeState,
  CostKind,
  Delegation,
  FillState,
  Payer,
  RecordSorting,
} from '#domain/codes/lines'
import { TripDirection } from '#domain/codes/trips'
import { timestamp } from '#domain/dates'
import type { ConsumeLine } from '#domain/records/line'
import { lockedFields, toFormValues, validateRecordFields } from '#domain/rules/claims/records'
import { limits, maxPictures } from '#domain/rules/limits'
import { parseMoment } from '../clock'
import { idempotent, retryWindow } from '../numbers'
import { defineHandlers, type Body } from '../operations'
import { ApiError, apiError, done, inPeriod, newestFirst, ok, paged } from '../responses'
import type { Employee, LineRow, Tables } from '../tables'
import type { World } from '../world'
import { activeClaimOf, isActiveClaim } from './active-claims'
import { findReceipt, handOverReceipt, isInvoiceUsed, receiptOf } from './invoices'

export const findLine = ({ lines }: Tables, no: string) => lines.find(({ lineId }) => lineId === no)

const fillStateOf = (line: LineRow) =>
  validateRecordFields({ ...line, ...toFormValues(line) }) ? FillState.incomplete : FillState.complete

/**
 * Converts a stored consumption record for responses: adds the names of its owner and cost department, its receipts,
 * the number of its active claim, and whether the record is complete.
 */
export function toConsumeLine(world: World, line: LineRow): ConsumeLine {
  const { tables, org } = world
  const { files, ...rest } = line
  const reimNo = activeClaimOf(tables, line.lineId)?.reimNo ?? ''
  return {
    ...rest,
    applyUser: org.userName(line.applyBy),
    fileIds: files.flatMap((fileId) => {
      const receipt = findReceipt(tables, fileId)
      return receipt ? [{ fileId, resourcePath: receipt.fileKey, reimNo }] : []
    }),
    acntDeptIdName: org.deptName(line.acntDeptId),
    fillState: fillStateOf(line),
    reimNo,
  }
}

/** Returns a user's records that no active claim contains. */
export function freeLines({ tables }: World, user: Employee): LineRow[] {
  const claimed = new Set(
    tables.claims.filter(isActiveClaim).flatMap(({ reimLines }) => reimLines.map(({ lineId }) => lineId)),
  )
  return tables.lines.filter(({ applyBy, lineId }) => applyBy === user.userId && !claimed.has(lineId))
}

// `flightNo` and `flightRoute` contain all flights of a journey, so both can be long.
const textLimits = { ...limits.record, flightNo: 2000, flightRoute: 2000 }

/** Returns a day or time in the stored format: "2024-05-01 9:30" becomes "2024-05-01 09:30:00". */
function readTime(text: string): string {
  if (!text) return ''
  const moment = parseMoment(text)
  if (!moment) throw apiError('badRequest')
  return timestamp(moment).slice(0, text.trim().includes(' ') ? 19 : 10)
}

export const consumption = defineHandlers((world) => {
  const { tables, org, accounting, clock, numbers } = world
  const find = (lineId: string) => findLine(tables, lineId)

  /**
   * Reads the form of a record, or throws an error for the user. `lineId` is the record that is being edited, "" for a
   * new one.
   */
  function readForm(user: Employee, body: Body<'reimLineAdd'>, lineId = '') {
    const stored = find(lineId)
    const types = accounting.typesFor(user, Scene.records)
    const reimItem = body.code('reimItem', CostKind)
    const files = body.list('fileIds').map((file) => file.text('fileId'))
    const invoiceId = body.text('invoiceId')
    const retinues = org.consumers(user, body.list('retinues'), stored?.retinues ?? [])
    const receipts = [...files, ...(invoiceId ? [invoiceId] : [])]
    if (!reimItem || !retinues.length || files.length > maxPictures) throw apiError('badRequest')
    if (!receipts.every((fileId) => receiptOf(tables, user, fileId)))
      throw new ApiError('所附发票已删除，请重新添加')
    if (receipts.some((fileId) => isInvoiceUsed(tables, fileId, [lineId])))
      throw new ApiError('该发票已被使用')
    return {
      ...body.readTexts(textLimits),
      tripDir: body.code('tripDir', TripDirection),
      invoiceKind: body.code('invoiceKind', InvoiceKind),
      insuranceType: body.code('insuranceType', InsuranceType),
      reimItem,
      files,
      invoiceId,
      reimAmount: body.amount('reimAmount'),
      lineDate: readTime(body.text('lineDate')),
      startDate: readTime(body.text('startDate')),
      endDate: readTime(body.text('endDate')),
      invoiceTax: body.text('invoiceTax') ? body.amount('invoiceTax') : ('' as const),
      lineType: body.code('lineType', Payer) || Payer.person,
      retinues: retinues.map(({ userId, userName }) => ({ userId, userName, relatedNo: '' })),
      acntDeptId: org.costDept(user, Scene.records, body.text('acntDeptId'), stored?.acntDeptId),
      temReimburseAccountings: [
        ...accounting.rows(user, Scene.records, body.texts('accountingCode')).map((row) => ({
          accountingType: row.type,
          accountingTypeName: row.typeName,
          accountingCode: row.code,
          accountingName: row.codeName,
        })),
        // Keeps the stored values of accounting types that the form doesn't show.
        ...(stored?.temReimburseAccountings ?? []).filter(
          ({ accountingType }) => !types.includes(accountingType),
        ),
      ],
    }
  }

  function findChangeable(user: Employee, lineId: string): LineRow {
    const line = find(lineId)
    if (line?.applyBy !== user.userId) throw apiError('notFound')
    if (activeClaimOf(tables, lineId)) throw new ApiError('消费记录已用于报销，不能修改或删除')
    return line
  }

  const dateOf = (line: LineRow) =>
    (line.reimItem === CostKind.stay ? line.startDate : line.lineDate) || line.createTime

  return {
    reimLineAdd: idempotent(({ user, body }) => {
      const line: LineRow = {
        ...readForm(user, body),
        lineId: numbers.nextId('X'),
        applyBy: user.userId,
        createTime: clock.time(),
        modifyState: ChangeState.open,
        modifyItemState: ChangeState.open,
        modifyAmountState: ChangeState.open,
        autoStatus: AutoState.none,
        delegateStatus: Delegation.none,
      }
      tables.lines.push(line)
      return ok(line.lineId)
    }, retryWindow),

    reimLineUpdate({ user, body }) {
      const line = findChangeable(user, body.text('lineId'))
      const changes = readForm(user, body, line.lineId)
      const { reimItem, reimAmount, lineDate, startDate, endDate, lineType } = line
      const locked = lockedFields(line)
      assign(
        line,
        changes,
        { autoStatus: AutoState.saved, invoiceId: changes.invoiceId || line.invoiceId },
        locked.reimItem && { reimItem },
        // The user can still correct an amount that they have added.
        locked.reimAmount ? { reimAmount } : { modifyAmountState: ChangeState.open },
        // If a locked day has no time yet, the form adds the time.
        locked.lineDate && { lineDate: lineDate + changes.lineDate.slice(lineDate.length) },
        locked.startDate && { startDate },
        locked.endDate && { endDate },
        locked.lineType && { lineType },
      )
      return ok(line.lineId)
    },

    reimLineDelete({ user, body }) {
      // Ids of deleted and of unknown records are ignored, so that the client can retry.
      const lines = body.texts('lineIds').flatMap((lineId) => find(lineId) ?? [])
      const isOwn = ({ applyBy }: LineRow) => applyBy === user.userId
      if (lines.some((line) => !isOwn(line) && line.delegateStatus === Delegation.handedOver))
        throw new ApiError('消费记录已交由同事代报销，不能删除')
      const deleted = new Set(lines.filter(isOwn).map(({ lineId }) => findChangeable(user, lineId)))
      tables.lines = tables.lines.filter((line) => !deleted.has(line))
      return done('删除成功')
    },

    replaceReim({ user, body }) {
      const colleague = org.staff(body.text('applyBy'))
      const free = freeLines(world, user)
      const chosen = body.texts('lineIds').map((lineId) => free.find((line) => line.lineId === lineId))
      const isValid = colleague && colleague !== user && colleague.orgId === user.orgId && chosen.length
      if (!isValid || !chosen.every(Boolean)) throw new ApiError('消费记录或代报销人无效，请重新选择')
      // Change all owners first: records that share a receipt keep sharing it.
      for (const line of chosen as LineRow[])
        assign(line, { applyBy: colleague.userId, delegateStatus: Delegation.handedOver })
      for (const line of chosen as LineRow[]) {
        line.files = line.files.map((fileId) => handOverReceipt(world, fileId, user, colleague))
        line.invoiceId &&= handOverReceipt(world, line.invoiceId, user, colleague)
      }
      return done()
    },

    consumeQueryByMonth({ user, body }) {
      const items = body.texts('reimItems')
      const only = body.code('reimItem', CostKind)
      const time =
        body.code('sort', RecordSorting) === RecordSorting.created
          ? (line: LineRow) => line.createTime
          : dateOf
      const rows = freeLines(world, user).filter(
        (line) =>
          (!only || line.reimItem === only) &&
          (!items.length || items.includes(line.reimItem)) &&
          inPeriod(body, dateOf(line)),
      )
      // The page size counts records, not months: a month may continue on the next page.
      const page = paged(body, newestFirst(rows, time))
      const months = new Map<string, ConsumeLine[]>()
      for (const line of page.items) {
        const month = time(line).slice(0, 7)
        months.set(month, [...(months.get(month) ?? []), toConsumeLine(world, line)])
      }
      return ok({
        totalCount: page.totalCount,
        items: Array.from(months, ([month, records]) => ({ [month]: records })),
      })
    },

    managerQueryCount: ({ user }) => ok({ totalCount: freeLines(world, user).length }),

    managerQueryFill({ user, body }) {
      const wanted = body.code('fillState', FillState)
      const rows = freeLines(world, user).filter((line) => !wanted || fillStateOf(line) === wanted)
      const page = paged(body, newestFirst(rows, dateOf))
      return ok({ ...page, items: page.items.map((line) => toConsumeLine(world, line)) })
    },
  }
})
