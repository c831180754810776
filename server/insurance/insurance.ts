// Insurance that is sold with flight tickets: the products, and the user's policies.
import { InsuranceType, PolicyState } from '#domain/codes/insurance'
import type { ChangedFlight } from '#domain/records/flight'
import type { InsurancePolicy, InsuranceText } from '#domain/records/insurance'
import { insuranceProducts } from '#domain/rules/insurance'
import { isInTab } from '#domain/states/orders'
import { policyStates } from '#domain/states/policies'
import { mayReadFlight } from '../flights/orders'
import { currentTicket } from '../flights/rechs'
import { hasDeparted } from '../flights/timetable'
import { defineHandlers } from '../operations'
import { countOrders } from '../orders'
import { ApiError, apiError, done, newestFirst, ok, orNotFound, paged } from '../responses'
import { insuredOf, orderOf, productOf, summaryOf, type Policy } from './policies'

const text = (title: string, desc: string): InsuranceText => ({ title, desc })
const accident = text('意外身故、伤残', '乘坐客运航班期间发生意外，最高赔付260万元。')
const delay = text('航班延误', '航班延误3小时及以上，赔付300元。\n因被保险人自身原因未登机的，不予赔付。')

const cover: Record<InsuranceType, InsuranceText[]> = {
  [InsuranceType.accident]: [accident, text('意外医疗', '因意外产生的医疗费用，最高赔付10万元。')],
  [InsuranceType.delay]: [delay, text('航班取消', '航班取消且未改签的，赔付200元。')],
  [InsuranceType.combined]: [accident, delay],
}

export const insurance = defineHandlers((world) => {
  const { tables, clock, later } = world
  /** Returns the flight that a policy covers: the new flight if the ticket was changed. */
  const flightOf = (policy: Policy): ChangedFlight | undefined =>
    currentTicket(tables, orderOf(tables, policy), insuredOf(tables, policy)).segment
  const toResponse = (policy: Policy): InsurancePolicy => {
    const insured = insuredOf(tables, policy)
    const segment = flightOf(policy)
    const product = productOf(policy.insuranceType)!
    return {
      detailId: policy.detailId,
      insuranceTypeName: product.name,
      insCom: '示例财产保险',
      flightNo: segment?.flightNo ?? '',
      name: insured.name,
      certCode: insured.identityNo,
      settlementPrice: policy.settlementPrice,
      insClaimDesc: `${product.desc}，理赔请联系承保公司。`,
      startAddress: segment?.depName ?? '',
      endAddress: segment?.arrName ?? '',
      insTime: policy.insTime,
      insState: policy.insState,
    }
  }
  const ownPolicies = (userId: string) =>
    newestFirst(
      tables.policies.filter((policy) => orderOf(tables, policy).userId === userId),
      ({ insTime }) => insTime,
    )
  const own = (userId: string, detailId: string) =>
    orNotFound(ownPolicies(userId).find((policy) => policy.detailId === detailId))

  return {
    insuranceTypeList: () => ok(insuranceProducts),

    insuranceTypeDetail({ body }) {
      const product = orNotFound(productOf(body.text('id')))
      return ok({
        insInfo: [
          text('产品名称', product.name),
          text('保险费', `${product.amount}元/份`),
          text('保险期间', '所乘航班起飞至到达。\n航班改签后随新航班生效。'),
        ],
        insDesc: [
          text('投保须知', '每位乘机人每个航班限购一份。\n保单在出票后生效。'),
          text('退保说明', '航班起飞前可申请退保，保险费原路退回。'),
        ],
        insuranceResbility: cover[product.id],
      })
    },

    flyInsuranceQuery: () => ok([]),

    flyInsDetail({ user, body }) {
      const ticketNo = body.text('ticketNo')
      if (!ticketNo) return ok([])
      return ok(
        tables.policies
          .filter(
            (policy) =>
              insuredOf(tables, policy).ticketNo === ticketNo && mayReadFlight(world, user, policy.orderNo),
          )
          .map((policy) => summaryOf(tables, policy)),
      )
    },

    flyInsQuery({ user, body }) {
      const rows = ownPolicies(user.userId).filter(({ insState }) =>
        isInTab(policyStates, insState, body.text('state')),
      )
      return ok(paged(body, rows.map(toResponse)))
    },

    flyInsCount: ({ user }) =>
      ok(
        countOrders(
          policyStates,
          ownPolicies(user.userId).map(({ insState }) => insState),
        ),
      ),

    flyInsOrderDetail: ({ user, body }) => ok(toResponse(own(user.userId, body.text('detailId')))),

    flyInsRefund({ user, body }) {
      const policy = own(user.userId, body.text('detailId'))
      if (policy.insState !== PolicyState.inForce) throw apiError('wrongState')
      if (hasDeparted(flightOf(policy)!, clock.time())) throw new ApiError('航班已起飞，不能退保')
      policy.insState = PolicyState.refunding
      later(() => {
        if (policy.insState === PolicyState.refunding) policy.insState = PolicyState.refunded
      })
      return done('退保申请已提交')
    },
  }
})
