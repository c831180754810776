// Insurance sold with flight tickets: the products, and one table of policies behind lists, details and orders.
import type {
  InsurancePolicy,
  InsurancePolicySummary,
  InsuranceProduct,
  InsuranceText,
  InsuranceType,
  PolicyState,
} from '../src/shared/records/insurance'
import { done, newestFirst, ok, paged, refuse } from './answers'
import { mayReadFlight } from './flights-orders'
import { countOf, inState, type StateGroups } from './orders'
import type { Tables } from './tables'
import type { Family } from './world'

export interface Policy {
  detailId: string
  orderNo: string
  passengerId: string
  insuranceType: InsuranceType
  settlementPrice: number
  insState: PolicyState
  insTime: string
}

export const insuranceProducts: InsuranceProduct[] = [
  { id: '1', amount: 30, name: '航空意外险', desc: '最高赔付260万元' },
  { id: '6', amount: 20, name: '航空延误险', desc: '延误4小时起赔付' },
  { id: '7', amount: 40, name: '航空组合险', desc: '意外与延误双重保障' },
]

export const productOf = (type: string) => insuranceProducts.find(({ id }) => id === type)

const text = (title: string, desc: string): InsuranceText => ({ title, desc })
const accident = text('意外身故、伤残', '乘坐客运航班期间发生意外，最高赔付260万元。')
const delay = text('航班延误', '航班延误4小时及以上，赔付300元。\n因被保险人自身原因未登机的，不予赔付。')

/** What each product pays for. */
const cover: Record<InsuranceType, InsuranceText[]> = {
  '1': [accident, text('意外医疗', '因意外产生的医疗费用，最高赔付10万元。')],
  '6': [delay, text('航班取消', '航班取消且未改签的，赔付200元。')],
  '7': [accident, delay],
}

/** Moves the policies of a ticket that are in one of these states on to the next one. */
export function movePolicies(
  tables: Tables,
  passengerId: string,
  from: PolicyState[],
  to: PolicyState,
): void {
  for (const policy of tables.policies)
    if (policy.passengerId === passengerId && from.includes(policy.insState)) policy.insState = to
}

export const summaryOf = (tables: Tables, policy: Policy): InsurancePolicySummary => ({
  certCode: insuredOf(tables, policy).identityNo,
  insuranceType: policy.insuranceType,
  insState: policy.insState,
  settlementPrice: policy.settlementPrice,
})

const orderOf = (tables: Tables, policy: Policy) =>
  tables.flightOrders.find(({ orderNo }) => orderNo === policy.orderNo)!
const insuredOf = (tables: Tables, policy: Policy) =>
  orderOf(tables, policy).passengers.find(({ passengerId }) => passengerId === policy.passengerId)!

const groups: StateGroups<PolicyState> = {
  '1': ['0', '01', '101', '15'],
  '2': ['11'],
  '3': ['10', '12', '13', '14'],
}

export const insurance: Family = (world) => {
  const { tables, later } = world
  const answer = (policy: Policy): InsurancePolicy => {
    const { segment } = orderOf(tables, policy)
    const { name, identityNo } = insuredOf(tables, policy)
    const product = productOf(policy.insuranceType)!
    return {
      detailId: policy.detailId,
      insuranceTypeName: product.name,
      insCom: '示例财产保险',
      flightNo: segment?.flightNo ?? '',
      name,
      certCode: identityNo,
      settlementPrice: policy.settlementPrice,
      insClaimDesc: `${product.desc}，理赔请联系承保公司。`,
      startAddress: segment?.depName ?? '',
      endAddress: segment?.arrName ?? '',
      insTime: policy.insTime,
      insState: policy.insState,
    }
  }
  const policiesOf = (userId: string) =>
    newestFirst(
      tables.policies.filter((policy) => orderOf(tables, policy).userId === userId),
      ({ insTime }) => insTime,
    )
  const own = (userId: string, detailId: string) => {
    const policy = policiesOf(userId).find((policy) => policy.detailId === detailId)
    if (!policy) throw refuse('none')
    return policy
  }

  return {
    insuranceTypeList: () => ok(insuranceProducts),

    insuranceTypeDetail({ body }) {
      const product = productOf(body.text('id'))
      if (!product) throw refuse('none')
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
      const order = tables.flightOrders.find(({ passengers }) =>
        passengers.some((passenger) => passenger.ticketNo === ticketNo),
      )
      if (!ticketNo || !order || !mayReadFlight(world, user, order.orderNo)) return ok([])
      const { passengerId } = order.passengers.find((passenger) => passenger.ticketNo === ticketNo)!
      return ok(
        tables.policies
          .filter((policy) => policy.passengerId === passengerId)
          .map(({ insuranceType, settlementPrice, insState }) => ({
            insuranceType,
            settlementPrice,
            insState,
          })),
      )
    },

    flyInsQuery({ user, body }) {
      const rows = policiesOf(user.userId).filter(({ insState }) =>
        inState(groups, body.text('state'), insState),
      )
      const { totalCount, items } = paged(body, rows)
      return ok({ totalCount, items: items.map(answer) })
    },

    flyInsCount: ({ user }) =>
      ok(
        countOf(
          groups,
          policiesOf(user.userId).map(({ insState }) => insState),
        ),
      ),

    flyInsOrderDetail: ({ user, body }) => ok(answer(own(user.userId, body.text('detailId')))),

    flyInsRefund({ user, body }) {
      const policy = own(user.userId, body.text('detailId'))
      if (policy.insState !== '11') throw refuse('state')
      policy.insState = '15'
      later(() => {
        if (policy.insState === '15') policy.insState = '13'
      })
      return done('退保申请已提交')
    },
  }
}
