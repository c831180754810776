// Applications for business trips and for other matters. Both are stored as matters: a matter with journeys
// (`temTravelTrip`) is a business trip.
import { assign } from '#domain/assign'
import { Scene } from '#domain/codes/accounting'
import { ApplyType } from '#domain/codes/approvals'
import { readCode } from '#domain/codes/code'
import { Subject } from '#domain/codes/messages'
import {
  MatterState,
  MatterType,
  TripDirection,
  TripMethod,
  TripTab,
  unsubmittedMatterNo,
} from '#domain/codes/trips'
import type { ResponseRecord } from '#domain/records/response'
import type { Matter, Trip } from '#domain/records/trip'
import { limits, maxMoney } from '#domain/rules/limits'
import { matterStates } from '#domain/states/matters'
import { decisionFields, type WorkflowAdapter } from './approvals/workflow'
import { parseMoment } from './clock'
import { createTripLoan } from './loans'
import { idempotent, retryWindow } from './numbers'
import { defineHandlers, type Body } from './operations'
import { apiError, done, isUnderTab, newestFirst, ok, orNotFound, paged, pageOf } from './responses'
import { codeName } from './seed/codes'
import type { Employee, MatterRow } from './tables'
import type { World } from './world'

/** The texts of a journey, with their maximum lengths. */
const journeyTexts = {
  startTime: 50,
  startCity: 50,
  startCityName: 50,
  destCity: 50,
  destCityName: 50,
  hotelCity: 50,
  hotelCityName: 50,
}

const isTrip = (matter: MatterRow) => matter.temTravelTrip.length > 0

const directions = [TripDirection.there, TripDirection.between, TripDirection.back]
/** Returns a text to sort journeys by day. On the same day, the way there comes first and the way back last. */
const travelOrder = ({ startTime, tripDir }: Trip) =>
  `${startTime.slice(0, 10)} ${directions.indexOf(tripDir)}`

const amountOf = (matter: MatterRow) => (isTrip(matter) ? (matter.loanTotal ?? 0) : matter.matterAmount)

function createMatters(world: World) {
  const { tables, org, flow } = world
  const find = (no: string) => tables.matters.find(({ matterNo }) => matterNo === no)

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.matter,
    subType: Subject.matter,
    label: '出差申请',
    row(no) {
      const matter = find(no)
      return (
        matter && {
          ...matter,
          applyStatus: matter.matterStatus,
          applyUse: matter.matterType,
          payAmount: matter.loanTotal,
          totalAmount: amountOf(matter),
          label: isTrip(matter) ? undefined : codeName('MATTER_TYPE', matter.matterType),
        }
      )
    },
    onDecided(no, decision) {
      const { passed, last } = decision
      const matter = find(no)!
      assign(matter, decisionFields(decision))
      matter.matterStatus = passed ? (last ? MatterState.passed : MatterState.open) : MatterState.sentBack
      if (matter.matterStatus === MatterState.passed && matter.loanTotal) createTripLoan(world, matter)
    },
    onVoided: (no) => void (find(no)!.matterStatus = MatterState.voided),
  }

  const toResponse = (matter: MatterRow): Matter => ({
    ...matter,
    purpose:
      matter.purpose || `${codeName('MATTER_TYPE', matter.matterType)} ￥${matter.matterAmount.toFixed(2)}`,
    matterAmount: amountOf(matter),
    applyUser: org.person(matter.applyBy),
    acntDeptName: org.deptName(matter.acntDeptId),
  })
  const own = (user: Employee, kind: 'trips' | 'others') =>
    newestFirst(
      tables.matters.filter(
        (matter) => matter.applyBy === user.userId && isTrip(matter) === (kind === 'trips'),
      ),
      (matter) => matter.applyTime,
    )

  function detail(user: Employee, no: string): ResponseRecord<Matter> {
    flow.requireReadable(user, no)
    return ok(toResponse(orNotFound(find(no))))
  }

  function withdraw(user: Employee, no: string) {
    flow.withdraw(user, no, Subject.matter)
    return done('取消成功')
  }

  return { adapter, toResponse, own, detail, withdraw }
}

export const trips = defineHandlers((world) => {
  const { tables, org, accounting, clock, flow, numbers } = world
  const { adapter, toResponse, own, detail, withdraw } = createMatters(world)
  flow.register(adapter)

  function readJourney(user: Employee, fields: Body<'travelTripUpdate'>): Omit<Trip, 'tripId' | 'matterNo'> {
    const texts = fields.readTexts(journeyTexts)
    const tripDir = fields.code('tripDir', TripDirection)
    const tripMethod = fields.code('tripMethod', TripMethod)
    if (!parseMoment(texts.startTime) || !tripDir || !tripMethod) throw apiError('badRequest')
    return { ...texts, tripDir, tripMethod, userId: user.userId, endTime: '' }
  }
  const ownJourney = (user: Employee, tripId: string) =>
    tables.trips.find((trip) => trip.tripId === tripId && trip.userId === user.userId)

  return {
    serialnoGet: ({ user }) => ok(numbers.reserve(user)),

    travelAddTrip: idempotent(({ user, body }) => {
      const items = body
        .list('items')
        .map((trip) => ({ existing: ownJourney(user, trip.text('tripId')), fields: readJourney(user, trip) }))
      const tripId = items.map(({ existing, fields }) => {
        if (existing) return assign(existing, fields).tripId
        const trip = { ...fields, tripId: numbers.nextId('TS'), matterNo: unsubmittedMatterNo }
        tables.trips.push(trip)
        return trip.tripId
      })
      return ok({ tripId })
    }, retryWindow),

    travelTripUpdate({ user, body }) {
      assign(orNotFound(ownJourney(user, body.text('tripId'))), readJourney(user, body))
      return done('修改成功')
    },

    travelAddBusiness: idempotent(({ user, body }) => {
      const matterNo = body.text('matterNo')
      const purpose = body.text('purpose', limits.purpose).trim()
      const loan = body.amount('loan', maxMoney.requested)
      const planRepayDate = loan ? body.day('planRepayDate') : body.text('planRepayDate')
      const chosen = body.list('temTravelTrips').map((trip) => ownJourney(user, trip.text('tripId')))
      if (!purpose || !chosen.length) throw apiError('badRequest')
      const matter: MatterRow = {
        matterNo,
        matterType: MatterType.trip,
        applyBy: user.userId,
        applyTime: clock.time(),
        matterStatus: MatterState.open,
        purpose,
        applyDesc: body.text('applyDesc', limits.remarks),
        matterAmount: 0,
        loanTotal: loan || undefined,
        planRepayDate,
        temTemTravelTogether: org
          .colleagues(user, body.list('travelTogethers'))
          .map(({ userId, userName, orgMsg }) => ({ userId, userName, orgMsg })),
        temTravelTrip: chosen
          .map((trip) => {
            if (!trip) throw apiError('badRequest')
            return { ...trip, matterNo }
          })
          .sort((a, b) => travelOrder(a).localeCompare(travelOrder(b))),
        accounting: accounting.rows(user, Scene.trips, body.texts('accountingCode')).map((row) => ({
          accountingType: row.type,
          accountingTypeName: row.typeName,
          accountingCode: row.code,
          accountingCodeName: row.codeName,
        })),
        acntUnitId: body.text('acntUnitId', 50),
        acntDeptId: org.costDept(user, Scene.trips, body.text('acntDeptId')),
        lastApply: flow.resubmittedNo(user, body, Subject.matter),
      }
      numbers.use(user, matterNo)
      tables.matters.push(matter)
      flow.start(matterNo)
      return done()
    }),

    travelList({ user, body }) {
      const status = body.code('status', TripTab) || TripTab.all
      const rows = own(user, 'trips').filter(
        (matter) => status === TripTab.all || matter.matterStatus === status,
      )
      return ok(pageOf(body, rows.map(toResponse), body.number('pageSize') ?? 20))
    },
    travelDetail: ({ user, body }) => detail(user, body.text('matterNo')),
    travelWithDraw: ({ user, body }) => withdraw(user, body.text('matterNo')),
    travelCount: ({ user }) =>
      ok({
        count: own(user, 'trips').filter(({ matterStatus }) => matterStatus === MatterState.open).length,
      }),
  }
})

export const otherMatters = defineHandlers((world) => {
  const { tables, clock, flow, numbers } = world
  const { toResponse, own, detail, withdraw } = createMatters(world)

  return {
    matterAdd: idempotent(({ user, body }) => {
      const matterNo = body.text('matterNo')
      const matterType = readCode(MatterType, body.text('matterType'))
      const matterAmount = body.amount('matterAmount', maxMoney.requested)
      const applyDesc = body.text('applyDesc', limits.remarks)
      if (!matterType) throw apiError('badRequest')
      numbers.use(user, matterNo)
      tables.matters.push({
        matterNo,
        matterType,
        applyBy: user.userId,
        applyTime: clock.time(),
        matterStatus: MatterState.open,
        purpose: '',
        applyDesc,
        matterAmount,
        planRepayDate: '',
        temTemTravelTogether: [],
        temTravelTrip: [],
        accounting: [],
        acntUnitId: '',
        acntDeptId: '',
      })
      flow.start(matterNo)
      return done()
    }),

    matterQuery({ user, body }) {
      const rows = own(user, 'others').filter(({ matterStatus }) =>
        isUnderTab(body.text('state'), matterStates[matterStatus].tab),
      )
      return ok(paged(body, rows.map(toResponse)))
    },
    matterGet: ({ user, body }) => detail(user, body.text('matterNo')),
    matterWithdraw: ({ user, body }) => withdraw(user, body.text('matterNo')),
  }
})
