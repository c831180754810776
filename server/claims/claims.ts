// Reimbursement claims. A claim contains consumption records, and can offset loans that the claimant has to repay.
import { sum } from '#domain/amounts'
import { assign } from '#domain/assign'
import { Scene } from '#domain/codes/accounting'
import { ApplicationTab, ApplyType, Attitude } from '#domain/codes/approvals'
import { ClaimState, ClaimType } from '#domain/codes/claims'
import { readCode } from '#domain/codes/code'
import { FillState } from '#domain/codes/lines'
import { LoanState, RepayWay } from '#domain/codes/loans'
import { MessageKind, Subject } from '#domain/codes/messages'
import { timestamp } from '#domain/dates'
import type { Allowance, Claim } from '#domain/records/claim'
import { payableAmount } from '#domain/rules/claims/allowances'
import { offsetText } from '#domain/rules/claims/offsets'
import { limits } from '#domain/rules/limits'
import { claimStates } from '#domain/states/claims'
import { decisionFields, type WorkflowAdapter } from '../approvals/workflow'
import { parseMoment } from '../clock'
import type { FieldsWith } from '../fields'
import { addRepayment, claimsWithLoan, findLoan, offsettableAmount } from '../loans'
import { idempotent } from '../numbers'
import { defineHandlers, type Body } from '../operations'
import { sendDocument } from '../outbox'
import {
  ApiError,
  apiError,
  done,
  isUnderTab,
  newestFirst,
  ok,
  orNotFound,
  paged,
  zeroAsText,
} from '../responses'
import { natures } from '../seed/natures'
import type { ClaimRow, Employee, LineRow } from '../tables'
import type { World } from '../world'
import { isActiveClaim } from './active-claims'
import { findLine, freeLines, toConsumeLine } from './consumption'
import { isInvoiceUsed, receiptOf } from './invoices'
import { allowanceFor, allowancesOf, allowanceSum, shareOut, sumsOf } from './sums'

const natureName = (id: string) => natures.find(({ natureId }) => natureId === id)?.natureName ?? ''

/** Creates the `WorkflowAdapter` for claims, and the functions that find claims and convert them for responses. */
function createClaims(world: World) {
  const { tables, org, flow, numbers, later, messages } = world
  const find = (no: string) => tables.claims.find(({ reimNo }) => reimNo === no)

  /** Compares the travel allowances in an approver's request (`rows`) with the stored ones. */
  const changedAllowances = (
    claim: ClaimRow,
    rows: FieldsWith<'recordId' | 'realTravelAllewanAmount'>[] = [],
  ) =>
    rows.flatMap((fields) => {
      const row = claim.userTravelRecords.find(({ recordId }) => recordId === fields.text('recordId'))
      if (!row) throw apiError('badRequest')
      const amount = fields.amount('realTravelAllewanAmount')
      const isChanged = fields.text('realTravelAllewanAmount') !== '' && amount !== payableAmount(row)
      return isChanged ? [{ row, amount }] : []
    })

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.claim,
    subType: Subject.claim,
    label: '报销申请',
    row(no) {
      const claim = find(no)
      if (!claim) return undefined
      const { actualAmount, totalAmount, repayAmount } = sumsOf(claim)
      return {
        ...claim,
        applyStatus: claim.reimStatus,
        applyUse: claim.reimType,
        payAmount: actualAmount,
        totalAmount,
        repayAmount,
      }
    },
    checkDecision(no, body) {
      const claim = find(no)!
      // A loan may have been repaid in cash since the submission: its balance no longer covers the waiting claims.
      const repaid = claim.shares.find(
        ({ loanNo, amount }) => amount > 0 && offsettableAmount(tables, findLoan(tables, loanNo)!) < 0,
      )
      if (repaid && body.number('attitude') === Attitude.approve)
        throw new ApiError(`借款单${repaid.loanNo}已不能冲抵，请驳回，由申请人重新填报`)
      const changes = changedAllowances(claim, body.list('temUserTravelRecords'))
      if (!body.has('checkAmount')) return
      // The page saves changed allowances before it sends the decision. So if amounts differ, the page is outdated.
      if (changes.length || body.number('checkAmount') !== sumsOf(claim).actualAmount)
        throw new ApiError('报销金额已变动，请核对后重试')
    },
    onDecided(no, decision) {
      const claim = find(no)!
      const { passed, last, at, body } = decision
      const changes = changedAllowances(claim, body?.list('temUserTravelRecords'))
      for (const { row, amount } of changes) row.realTravelAllewanAmount = zeroAsText(amount)
      if (changes.length) shareOut(world, claim)
      assign(claim, decisionFields(decision))
      claim.reimStatus = passed ? (last ? ClaimState.toPay : ClaimState.passedOn) : ClaimState.sentBack
      if (!passed || !last) return
      for (const { loanNo, amount } of claim.shares)
        if (amount > 0)
          addRepayment(world, {
            repayNo: numbers.nextId('P'),
            loanNo,
            repayType: RepayWay.claim,
            repayAmount: amount,
            repayDate: at.slice(0, 10),
            reimNo: no,
          })
      later(() => {
        if (claim.reimStatus !== ClaimState.toPay) return
        claim.reimStatus = ClaimState.settled
        const { actualAmount, repayAmount } = sumsOf(claim)
        const outcome = (actualAmount > 0 ? '报销款项已支付' : '报销已完成') + offsetText(repayAmount)
        messages.post(claim.applyBy, MessageKind.system, outcome, { subType: Subject.claim, bizNo: no })
      })
    },
    onVoided(no) {
      find(no)!.reimStatus = ClaimState.voided
    },
  }

  function findReadable(user: Employee, no: string): ClaimRow {
    flow.requireReadable(user, no)
    return orNotFound(find(no))
  }

  function toResponse(reader: Employee, { shares, ...claim }: ClaimRow): Claim {
    return {
      ...claim,
      ...sumsOf({ ...claim, shares }),
      applyUser: org.person(claim.applyBy),
      businessNatureName: natureName(claim.businessNature),
      lineCount: claim.reimLines.length,
      loans: shares.map(({ loanNo }) => ({ loanNo })),
      lastApply: claim.lastApply ?? '',
      checkBy: claim.checkBy ?? '',
      checkTime: claim.checkTime ?? '',
      checkDesc: claim.checkDesc ?? '',
      mail: reader.email,
    }
  }

  const own = (user: Employee, tab: string) =>
    newestFirst(
      tables.claims.filter(
        ({ applyBy, reimStatus }) => applyBy === user.userId && isUnderTab(tab, claimStates[reimStatus].tab),
      ),
      (claim) => claim.applyTime,
    )

  return { find, adapter, changedAllowances, findReadable, toResponse, own }
}

function createClaimForm(world: World) {
  const { tables, org, clock, flow, numbers } = world

  const ownLines = (user: Employee, body: Body<'reimGetCount'>) =>
    body.list('reimLines').map((fields) => {
      const line = findLine(tables, fields.text('lineId'))
      if (line?.applyBy !== user.userId) throw new ApiError('消费记录已报销或信息不完整，请重新选择')
      return line
    })

  /** Returns the travel allowances in the form. The claimant may have changed the calculated amounts. */
  const readAllowances = (
    user: Employee,
    body: Body<'reimAdd'>,
    consumers: LineRow['retinues'],
  ): Allowance[] =>
    body.list('temUserTravelRecords').map((fields) => {
      const { userId, userName } = org.consumers(user, [fields], consumers)[0]!
      const time = (name: 'travelStartTime' | 'travelBackTime') => {
        const text = fields.text(name)
        const moment = parseMoment(text)
        if (text && !moment) throw apiError('badRequest')
        return moment ? timestamp(moment) : ''
      }
      return {
        recordId: numbers.nextId('TR'),
        userId,
        userName,
        travelStartTime: time('travelStartTime'),
        travelBackTime: time('travelBackTime'),
        travelAllewanDays: fields.amount('travelAllewanDays'),
        travelAllewanAmount: fields.amount('travelAllewanAmount'),
        realTravelAllewanAmount: '',
        travelStandard: fields.amount('travelStandard'),
      }
    })

  return {
    ownLines,

    /**
     * Returns the new claim with the data from the form, but doesn't store it. Throws an error for the user if the
     * claim can't be submitted. All amounts in `shares` are 0: call `shareOut` to calculate how much of each loan the
     * claim offsets.
     */
    readClaim(user: Employee, body: Body<'reimAdd'>): ClaimRow {
      const reimNo = body.text('reimNo')
      const reimType = readCode(ClaimType, body.text('reimType'))
      if (!reimType) throw apiError('badRequest')
      const lastApply = flow.resubmittedNo(user, body, Subject.claim)

      const lines = [...new Set(ownLines(user, body))].map((line) => toConsumeLine(world, line))
      if (!lines.length || lines.some((line) => line.reimNo || line.fillState === FillState.incomplete))
        throw new ApiError('消费记录已报销或信息不完整，请重新选择')
      const consumers = lines.flatMap(({ retinues }) => retinues ?? [])

      const loanNos = [...new Set(body.texts('loanNos').filter(Boolean))]
      for (const no of loanNos) {
        const loan = findLoan(tables, no)
        if (
          loan?.applyBy !== user.userId ||
          loan.loanStatus !== LoanState.toRepay ||
          offsettableAmount(tables, loan) <= 0
        )
          throw new ApiError(`借款单${no}已不能冲抵，请重新选择`)
      }

      const reimFiles = body.list('reimFiles').map((file, index) => {
        const receipt = receiptOf(tables, user, file.text('fileId'))
        if (!receipt) throw new ApiError(`第${index + 1}张发票已删除，请移除后提交`)
        return { fileId: receipt.fileId, resourcePath: receipt.fileKey }
      })
      const lineIds = lines.map(({ lineId }) => lineId)
      if (reimFiles.some(({ fileId }) => isInvoiceUsed(tables, fileId, lineIds)))
        throw new ApiError('该发票已被使用')

      const businessNature = body.text('businessNature')
      if (businessNature && !natureName(businessNature)) throw new ApiError('报销性质已停用，请重新选择')
      // Only claims for entertaining guests have a `customer` and an `attendNumber`.
      const isHosting = reimType === ClaimType.guests
      const attendNumber = (isHosting && body.number('attendNumber')) || ''
      if (attendNumber !== '' && (attendNumber < 1 || !Number.isInteger(attendNumber)))
        throw apiError('badRequest')
      return {
        reimNo,
        applyBy: user.userId,
        applyTime: clock.time(),
        reimType,
        reimStatus: ClaimState.open,
        businessNature,
        customer: isHosting ? body.text('customer', limits.customer) : '',
        attendNumber,
        applyDesc: body.text('remarks', limits.remarks),
        acntUnitId: body.text('acntUnitId', 50),
        acntDeptId: org.costDept(user, Scene.records, body.text('acntDeptId')),
        retinues: org
          .consumers(user, body.list('retinues'), consumers)
          .map(({ userId, userName }) => ({ userId, userName, relatedNo: reimNo })),
        reimLines: lines.map((line) => ({ ...line, reimNo })),
        reimFiles,
        userTravelRecords: reimType === ClaimType.travel ? readAllowances(user, body, consumers) : [],
        shares: loanNos.map((loanNo) => ({ loanNo, amount: 0 })),
        lastApply,
      }
    },

    /**
     * Throws an error for the user if the amounts of records or loans have changed since they confirmed the claim: the
     * request names both only by id.
     */
    checkAmount(user: Employee, body: Body<'reimAdd'>, claim: ClaimRow): void {
      if (!body.has('reimAmount')) return
      const rows = allowancesOf(ownLines(user, body), org.company(user.orgId).allowance)
      const allowance = sum(...rows.map(({ travelAllewanAmount }) => travelAllewanAmount))
      const loans = claim.shares.map(({ loanNo }) => -offsettableAmount(tables, findLoan(tables, loanNo)!))
      const payout = (added: number) => Math.max(0, sum(sumsOf(claim).personalAmount, added, ...loans))
      // `reimAmount` includes the calculated allowance, without the claimant's corrections. It includes none if the claim
      // isn't for travel, or if the client couldn't load the allowance.
      if (![payout(allowance), payout(0)].includes(body.number('reimAmount') ?? 0))
        throw new ApiError('报销金额已变动，请核对后提交')
    },
  }
}

export const claims = defineHandlers((world) => {
  const { tables, flow, numbers, send } = world
  const { find, adapter, findReadable, toResponse, own } = createClaims(world)
  const form = createClaimForm(world)
  flow.register(adapter)

  return {
    travelNatureQuery: () => ok({ items: natures }),

    reimAdd: idempotent(({ user, body }) => {
      const claim = form.readClaim(user, body)
      form.checkAmount(user, body, claim)
      numbers.use(user, claim.reimNo)
      shareOut(world, claim)
      tables.claims.push(claim)
      flow.start(claim.reimNo)
      return done()
    }),

    reimCount({ user }) {
      const inProgress = own(user, ApplicationTab.underWay)
      return ok({
        inPrsCount: inProgress.length,
        inPrsAmount: sum(...inProgress.map((claim) => sumsOf(claim).actualAmount)),
      })
    },

    reimQuery({ user, body }) {
      const rows = own(user, body.text('state')).map((claim) => {
        const { reimNo, reimType, reimStatus, applyTime, checkBy = '' } = claim
        const { totalAmount, actualAmount } = sumsOf(claim)
        return { reimNo, reimType, reimStatus, applyTime, totalAmount, actualAmount, checkBy }
      })
      return ok(paged(body, rows))
    },

    reimGet: ({ user, body }) => ok(toResponse(user, findReadable(user, body.text('reimNo')))),

    // Returns a rejected claim for the form that resubmits it. `reimLines` has the records that can be claimed again.
    // `lostLines` has the records that were deleted, delegated to a colleague or put into another claim since the
    // rejection.
    reimRefill({ user, body }) {
      const claim = find(body.text('reimNo'))
      if (claim?.applyBy !== user.userId) throw apiError('notFound')
      flow.requireRejected(user, claim.reimNo, Subject.claim)
      const { reimNo, reimType, customer, attendNumber, retinues, acntDeptId, acntUnitId, applyDesc } = claim
      const { businessNature } = claim
      const free = new Map(freeLines(world, user).map((line) => [line.lineId, line]))
      const lineIds = claim.reimLines.map(({ lineId }) => lineId)
      return ok({
        reimNo,
        reimType,
        customer,
        attendNumber,
        retinues,
        reimLines: claim.reimLines.flatMap(({ lineId }) => {
          const line = free.get(lineId)
          return line ? [toConsumeLine(world, line)] : []
        }),
        lostLines: claim.reimLines.filter(({ lineId }) => !free.has(lineId)),
        reimFiles: claim.reimFiles.filter(
          ({ fileId }) => receiptOf(tables, user, fileId) && !isInvoiceUsed(tables, fileId, lineIds),
        ),
        acntDeptId,
        acntUnitId,
        applyDesc,
        businessNature,
        businessNatureName: natureName(businessNature),
        loanNo: '',
      })
    },

    // Returns the active claims that offset a loan.
    relationReimQuery({ user, body }) {
      const no = body.text('applyNo')
      flow.requireReadable(user, no)
      return ok(
        newestFirst(claimsWithLoan(tables, no).filter(isActiveClaim), (claim) => claim.applyTime).map(
          (claim) => ({
            reimNo: claim.reimNo,
            status: claim.reimStatus,
            applyTime: claim.applyTime,
            amount: sumsOf(claim).actualAmount,
          }),
        ),
      )
    },

    reimWithDraw({ user, body }) {
      flow.withdraw(user, body.text('reimNo'), Subject.claim)
      return done('取消成功')
    },

    getReimByApp({ user, body }) {
      const { reimNo } = findReadable(user, body.text('reimNo'))
      sendDocument(send, body.text('email'), `报销单 ${reimNo}`)
      return done()
    },
  }
})

/** The operations that calculate the travel allowances of a claim, and the one that changes them for an approver. */
export const allowances = defineHandlers((world) => {
  const { tables, org, flow, numbers } = world
  const { changedAllowances } = createClaims(world)
  const { ownLines } = createClaimForm(world)
  const standardOf = (user: Employee) => org.company(user.orgId).allowance

  return {
    reimGetCount({ user, body }) {
      const detail = allowancesOf(ownLines(user, body), standardOf(user)).map((row) => ({
        ...row,
        recordId: numbers.nextId('TR'),
      }))
      return ok({ allowanceAmount: allowanceSum(detail), detail })
    },

    allowance_amount({ user, body }) {
      const [start, end] = [body.text('startDate'), body.text('endDate')].map(parseMoment)
      if (!start || !end) throw apiError('badRequest')
      const { travelAllewanAmount, travelAllewanDays, travelStandard } = allowanceFor(
        timestamp(start),
        timestamp(end),
        standardOf(user),
      )
      return ok({
        allowanceAmount: travelAllewanAmount,
        travelAllewanDays,
        travelStandard: travelAllewanDays && travelStandard,
      })
    },

    update_allowance_amount({ user, body }) {
      const recordId = body.text('recordId')
      const claim = orNotFound(
        tables.claims.find(({ userTravelRecords }) =>
          userTravelRecords.some((row) => row.recordId === recordId),
        ),
      )
      flow.requireReadable(user, claim.reimNo)
      const tasks = flow.tasks(user.userId, 'open')
      if (!tasks.some(({ approval }) => approval.applyNo === claim.reimNo)) throw apiError('noTask')
      for (const { row, amount } of changedAllowances(claim, [body]))
        row.realTravelAllewanAmount = zeroAsText(amount)
      shareOut(world, claim)
      return ok({ actualAmount: sumsOf(claim).actualAmount })
    },
  }
})
