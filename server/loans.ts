// Company loans: applications, balances and repayments.
import { sum } from '#domain/amounts'
import { assign } from '#domain/assign'
import { Scene } from '#domain/codes/accounting'
import { ApplicationTab, ApplyType } from '#domain/codes/approvals'
import { ClaimState } from '#domain/codes/claims'
import { isOneOf, readCode } from '#domain/codes/code'
import { LoanState, LoanUse, RepayState, RepayTab, RepayWay } from '#domain/codes/loans'
import { MessageKind, Subject } from '#domain/codes/messages'
import { TripDirection } from '#domain/codes/trips'
import type { Loan, Repay } from '#domain/records/loan'
import { limits, maxMoney, type TextLimit } from '#domain/rules/limits'
import { loanStates } from '#domain/states/loans'
import { decisionFields, type WorkflowAdapter } from './approvals/workflow'
import { idempotent } from './numbers'
import { defineHandlers } from './operations'
import { sendDocument } from './outbox'
import { ApiError, apiError, done, isUnderTab, newestFirst, ok, orNotFound, paged } from './responses'
import { accountingUnits } from './seed/accounting'
import { codeName } from './seed/codes'
import type { Employee, LoanRow, MatterRow, Tables } from './tables'
import type { World } from './world'

const isInProgress = ({ loanStatus }: LoanRow) => loanStates[loanStatus].tab === ApplicationTab.underWay

/** The state of the repayments that a tab shows. Tabs that aren't listed show all repayments. */
const repayStates: Partial<Record<RepayTab, RepayState>> = {
  [RepayTab.toRepay]: RepayState.toRepay,
  [RepayTab.settled]: RepayState.settled,
}

export const findLoan = ({ loans }: Tables, no: string) => loans.find(({ loanNo }) => loanNo === no)

/** Returns the claims that offset a loan, rejected and void ones too. */
export const claimsWithLoan = ({ claims }: Tables, no: string) =>
  claims.filter(({ shares }) => shares.some(({ loanNo }) => loanNo === no))

const repaymentsMade = ({ repays }: Tables, no: string) =>
  repays.filter(({ loanNo, repayStatus }) => loanNo === no && repayStatus === RepayState.settled)

const balanceOf = (tables: Tables, { loanNo, loanTotal }: LoanRow) =>
  sum(loanTotal, ...repaymentsMade(tables, loanNo).map(({ repayAmount }) => -repayAmount))

/**
 * Returns the amount of a loan that a new claim can offset: the loan's balance, less the amounts in claims that wait
 * for their approval. Doesn't check whether the loan has been paid out.
 *
 * To recalculate a stored claim, first set the `amount` of this loan in the claim's `shares` to 0. Otherwise the old
 * amount is subtracted too.
 */
export const offsettableAmount = (tables: Tables, loan: LoanRow) =>
  sum(
    balanceOf(tables, loan),
    ...claimsWithLoan(tables, loan.loanNo)
      .filter(({ reimStatus }) => isOneOf(reimStatus, ClaimState.open, ClaimState.passedOn))
      .flatMap(({ shares }) => shares.filter(({ loanNo }) => loanNo === loan.loanNo))
      .map(({ amount }) => -amount),
  )

/**
 * Marks a loan as paid out, and adds the repayment that is due on the loan's `planRepayDate`. `repayNo` is the number
 * of this repayment, by default a new one. Doesn't send a message to the applicant.
 */
export function payOut({ tables, numbers }: World, loan: LoanRow, repayNo = numbers.nextId('P')): void {
  loan.loanStatus = LoanState.toRepay
  const { loanNo, applyBy, planRepayDate } = loan
  tables.repays.push({
    repayNo,
    loanNo,
    applyBy,
    repayStatus: RepayState.toRepay,
    repayType: RepayWay.cash,
    repayAmount: 0,
    repayDate: planRepayDate,
  })
}

function approve(world: World, loan: LoanRow): void {
  loan.loanStatus = LoanState.toPay
  const subject = { subType: Subject.loan, bizNo: loan.loanNo }
  world.later(() => {
    if (loan.loanStatus !== LoanState.toPay) return
    payOut(world, loan)
    world.messages.post(loan.applyBy, MessageKind.system, '借款已发放', subject)
  })
}

/**
 * Creates the loan that was requested with a business trip. Call it when a trip with a `loanTotal` has been approved:
 * the loan needs no approval of its own. The simulated bank pays it out after the delay in the settings.
 */
export function createTripLoan(world: World, trip: MatterRow): void {
  const { tables, numbers, flow } = world
  const loanNo = numbers.nextId('L')
  const { applyBy, applyTime, purpose, applyDesc, planRepayDate, acntUnitId, acntDeptId } = trip
  const journey = (direction: TripDirection) =>
    trip.temTravelTrip.find(({ tripDir }) => tripDir === direction) ?? trip.temTravelTrip[0]!
  const [there, back] = [journey(TripDirection.there), journey(TripDirection.back)]
  const loan: LoanRow = {
    loanNo,
    applyBy,
    applyTime,
    loanType: LoanUse.travel,
    purpose,
    applyDesc,
    loanTotal: trip.loanTotal!,
    planRepayDate,
    loanStatus: LoanState.open,
    goTime: there.startTime,
    returnTime: back.startTime,
    startCity: there.startCityName,
    destCity: there.destCityName,
    retinues: trip.temTemTravelTogether.map((companion) => ({ ...companion, relatedNo: loanNo })),
    acntUnitId,
    acntDeptId,
    checkBy: trip.checkBy,
    checkTime: trip.checkTime,
    checkDesc: trip.checkDesc,
  }
  tables.loans.push(loan)
  flow.startApproved(loanNo, trip.matterNo)
  approve(world, loan)
}

/**
 * Stores a repayment that has been made, in cash or by a claim. If the loan's balance is then 0, marks the loan as
 * settled and removes the repayment that was due. The loan must exist. The caller checks that the amount isn't higher
 * than the balance.
 */
export function addRepayment({ tables }: World, repayment: Omit<Repay, 'applyBy' | 'repayStatus'>): void {
  const loan = findLoan(tables, repayment.loanNo)!
  tables.repays.push({ ...repayment, applyBy: loan.applyBy, repayStatus: RepayState.settled })
  if (balanceOf(tables, loan) > 0) return
  loan.loanStatus = LoanState.settled
  tables.repays = tables.repays.filter(
    ({ loanNo, repayStatus }) => loanNo !== loan.loanNo || repayStatus === RepayState.settled,
  )
}

function createLoans(world: World) {
  const { tables, org, flow } = world
  const find = (no: string) => findLoan(tables, no)

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.loan,
    subType: Subject.loan,
    label: '借款申请',
    row(no) {
      const loan = find(no)
      return (
        loan && {
          ...loan,
          applyStatus: loan.loanStatus,
          applyUse: loan.loanType,
          payAmount: loan.loanTotal,
          totalAmount: loan.loanTotal,
        }
      )
    },
    // Everybody who may read a claim may also read the loans that it offsets.
    readers: (no) => claimsWithLoan(tables, no).flatMap(({ reimNo }) => flow.readersOf(reimNo)),
    onDecided(no, decision) {
      const loan = find(no)!
      const { passed, last } = decision
      assign(loan, decisionFields(decision))
      if (passed && last) approve(world, loan)
      else loan.loanStatus = passed ? LoanState.passedOn : LoanState.sentBack
    },
    onVoided: (no) => void (find(no)!.loanStatus = LoanState.voided),
  }

  const toResponse = (reader: Employee, loan: LoanRow): Loan => ({
    ...loan,
    applyUser: org.person(loan.applyBy),
    acntDeptName: org.deptName(loan.acntDeptId),
    acntUnitName:
      accountingUnits.find((unit) => unit.accountingUnitId === loan.acntUnitId)?.accountingUnitName ?? '',
    loanBalance: balanceOf(tables, loan),
    flag: isOneOf(loan.loanStatus, LoanState.toPay, LoanState.paying, LoanState.toRepay, LoanState.settled),
    mail: reader.email,
  })
  const own = ({ userId }: Pick<Employee, 'userId'>) =>
    newestFirst(
      tables.loans.filter(({ applyBy }) => applyBy === userId),
      (loan) => loan.applyTime,
    )

  function findReadable(user: Employee, no: string): LoanRow {
    flow.requireReadable(user, no)
    return orNotFound(find(no))
  }

  const withBalance = (repay: Repay): Repay =>
    repay.repayStatus === RepayState.settled
      ? repay
      : { ...repay, repayAmount: balanceOf(tables, find(repay.loanNo)!) }
  const ownRepays = (user: Employee) =>
    newestFirst(
      tables.repays.filter(({ applyBy }) => applyBy === user.userId),
      (repay) => repay.repayDate,
    ).map(withBalance)

  return { find, adapter, toResponse, own, findReadable, ownRepays }
}

export const loans = defineHandlers((world) => {
  const { tables, org, clock, flow, numbers, send } = world
  const { find, adapter, toResponse, own, findReadable } = createLoans(world)
  flow.register(adapter)

  return {
    loanAdd: idempotent(({ user, body }) => {
      const loanNo = body.text('loanNo')
      const loanType = readCode(LoanUse, body.text('loanType'))
      const loanTotal = body.amount('loanAmount', maxMoney.requested)
      const purpose = body.text('purpose', limits.purpose).trim()
      const planRepayDate = body.day('planRepayDate')
      if (!loanTotal) throw new ApiError('借款金额必须大于0')
      if (!loanType || !purpose) throw apiError('badRequest')
      const isTravel = loanType === LoanUse.travel
      const travelText = (
        name: 'goTime' | 'returnTime' | 'startCity' | 'destCity',
        limit: number | TextLimit = 50,
      ) => (isTravel ? body.text(name, limit) : '')
      const loan: LoanRow = {
        loanNo,
        applyBy: user.userId,
        applyTime: clock.time(),
        loanType,
        purpose,
        applyDesc: body.text('remarks', limits.remarks),
        loanTotal,
        planRepayDate,
        loanStatus: LoanState.open,
        goTime: travelText('goTime'),
        returnTime: travelText('returnTime'),
        startCity: travelText('startCity', limits.loan.startCity),
        destCity: travelText('destCity', limits.loan.destCity),
        retinues: (isTravel ? org.colleagues(user, body.list('retinues')) : []).map(
          ({ userId, userName, orgMsg }) => ({ userId, userName, orgMsg, relatedNo: loanNo }),
        ),
        acntUnitId: body.text('acntUnitId', 50),
        acntDeptId: org.costDept(user, Scene.loans, body.text('acntDeptId')),
        lastApply: flow.resubmittedNo(user, body, Subject.loan),
      }
      numbers.use(user, loanNo)
      tables.loans.push(loan)
      flow.start(loanNo)
      return done()
    }),

    loanGet: ({ user, body }) => ok(toResponse(user, findReadable(user, body.text('loanNo')))),

    loanQuery({ user, body }) {
      const rows = own(user)
        .filter(({ loanStatus }) => isUnderTab(body.text('state'), loanStates[loanStatus].tab))
        .map((loan) => toResponse(user, loan))
      return ok(paged(body, rows))
    },

    loanCount({ user }) {
      const mine = own(user)
      const repaying = mine.filter(({ loanStatus }) => loanStatus === LoanState.toRepay)
      const paidOut = mine.filter(({ loanStatus }) =>
        isOneOf(loanStatus, LoanState.toRepay, LoanState.settled, LoanState.writtenOff),
      )
      return ok({
        count: mine.filter(isInProgress).length,
        loanAmount: sum(...paidOut.map(({ loanTotal }) => loanTotal)),
        repayingCount: repaying.length,
        repayingAmount: sum(...repaying.map((loan) => balanceOf(tables, loan))),
      })
    },

    loanWithdraw({ user, body }) {
      flow.withdraw(user, body.text('loanNo'), Subject.loan)
      return done('取消成功')
    },

    // Returns the user's loans in progress. If the request has the number of a loan in `loanApplyNo`, returns the other
    // loans in progress of that loan's applicant.
    loanNotSettleQuery({ user, body }) {
      const no = body.text('loanApplyNo')
      const loan = no ? find(no) : undefined
      if (no && !(loan && flow.mayRead(user, no))) return ok([])
      const rows = own({ userId: loan?.applyBy ?? user.userId })
      return ok(
        rows
          .filter((row) => row !== loan && row.loanStatus !== LoanState.draft && isInProgress(row))
          .map((row) => ({
            loanNo: row.loanNo,
            applyTime: row.applyTime,
            amount: balanceOf(tables, row),
            planRepayDate: row.planRepayDate,
            status: row.loanStatus,
            name: codeName('LOAN_USE', row.loanType),
          })),
      )
    },

    myLoan({ user, body }) {
      const rows = own(user)
        .filter(({ loanStatus }) => loanStatus === LoanState.toRepay)
        .map((loan) => ({
          loanNo: loan.loanNo,
          loanBalance: offsettableAmount(tables, loan),
          applyTime: loan.applyTime,
        }))
        .filter(({ loanBalance }) => loanBalance > 0)
      return ok(paged(body, rows))
    },

    getLoanByApp({ user, body }) {
      const loan = findReadable(user, body.text('loanNo'))
      sendDocument(send, body.text('email'), `借款单 ${loan.loanNo}`)
      return done()
    },
  }
})

export const repayments = defineHandlers((world) => {
  const { tables, org } = world
  const { find, findReadable, ownRepays } = createLoans(world)

  return {
    repayQuery({ user, body }) {
      const tab = body.code('state', RepayTab) || RepayTab.all
      const state = repayStates[tab]
      const rows = ownRepays(user).filter(({ repayStatus }) => !state || repayStatus === state)
      // The list of open repayments begins with the earliest due date, so that overdue ones are at the top. The other
      // lists begin with the newest repayment.
      return ok(paged(body, tab === RepayTab.toRepay ? rows.reverse() : rows))
    },

    repayGet({ user, body }) {
      const row = orNotFound(ownRepays(user).find(({ repayNo }) => repayNo === body.text('repayNo')))
      // A repayment that is still due has the claims that have offset the loan so far.
      const made = row.repayStatus === RepayState.settled ? [row] : repaymentsMade(tables, row.loanNo)
      const offsets = made.filter(({ reimNo }) => reimNo)
      return ok({
        ...row,
        applyUser: org.person(row.applyBy),
        loanAmount: find(row.loanNo)!.loanTotal,
        reimNo: offsets.map(({ reimNo }) => reimNo).join('、'),
        reimAmount: sum(...offsets.map(({ repayAmount }) => repayAmount)),
      })
    },

    repayQueryRepay({ user, body }) {
      const { loanNo } = findReadable(user, body.text('loanNo'))
      const rows = newestFirst(repaymentsMade(tables, loanNo), (repay) => repay.repayDate)
      return ok(
        rows.map(({ repayType, repayAmount, repayDate, reimNo }) => ({
          repayType,
          repayAmount,
          repayTime: repayDate,
          reimNo: reimNo ?? '',
        })),
      )
    },
  }
})
