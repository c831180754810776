// The name and colour of a status on lists and detail pages, by the server's code.
import { ClaimState } from '../codes/claims'
import { FlightOrderState, RechState } from '../codes/flights'
import { HotelOrderState } from '../codes/hotels'
import { PolicyState } from '../codes/insurance'
import { LoanState } from '../codes/loans'
import { QuotaState } from '../codes/quotas'
import { MatterState } from '../codes/trips'
import type { StatusViewRecord } from '../records/shared'
import { tones } from '../tones'

const { active: blue, danger: red, done: green, stay, over: slate, faint: pale } = tones

type View = [name: string, color: string]
type Table = Record<string, View>

const reimbursement: Record<ClaimState, View> = {
  [ClaimState.draft]: ['暂存', blue],
  [ClaimState.open]: ['审核中', blue],
  [ClaimState.passedOn]: ['审核中', blue],
  [ClaimState.toPay]: ['待支付', blue],
  [ClaimState.sentBack]: ['已拒绝', red],
  [ClaimState.refused]: ['已拒绝', red],
  [ClaimState.paying]: ['支付中', blue],
  [ClaimState.settled]: ['已结清', green],
  [ClaimState.voided]: ['已作废', red],
}

const loans: Record<LoanState, View> = {
  ...reimbursement,
  [LoanState.toRepay]: ['待还款', blue],
  [LoanState.writtenOff]: ['坏账', red],
}
const matters: Record<MatterState, View> = {
  [MatterState.draft]: ['暂存', blue],
  [MatterState.open]: ['审核中', blue],
  [MatterState.cancelled]: ['已取消', red],
  [MatterState.sentBack]: ['已拒绝', red],
  [MatterState.passed]: ['已通过', green],
  [MatterState.voided]: ['已作废', red],
}
const quotas: Record<QuotaState, View> = {
  [QuotaState.open]: ['待审批', blue],
  [QuotaState.passed]: ['已通过', green],
  [QuotaState.rejected]: ['已驳回', red],
}

const hotels: Record<HotelOrderState, View> = {
  [HotelOrderState.open]: ['待审批', blue],
  [HotelOrderState.rejected]: ['已驳回', red],
  [HotelOrderState.accepted]: ['处理中…', blue],
  [HotelOrderState.failed]: ['订单失败', red],
  [HotelOrderState.confirmed]: ['待入住', stay],
  [HotelOrderState.arrived]: ['已入住', stay],
  [HotelOrderState.left]: ['已离店', slate],
  [HotelOrderState.cancelled]: ['订单取消', red],
  [HotelOrderState.notArrived]: ['未到店', red],
  [HotelOrderState.notPaid]: ['支付失败', red],
}
const flights: Record<FlightOrderState, View> = {
  [FlightOrderState.sending]: ['处理中', blue],
  [FlightOrderState.notSent]: ['提交失败', red],
  [FlightOrderState.open]: ['待审批', blue],
  [FlightOrderState.ticketing]: ['出票中…', blue],
  [FlightOrderState.ticketed]: ['已出票', blue],
  [FlightOrderState.changed]: ['有退改记录', tones.changed],
  [FlightOrderState.cancelled]: ['订单取消', red],
  [FlightOrderState.notTicketed]: ['出票失败', red],
  [FlightOrderState.rejected]: ['已驳回', red],
  [FlightOrderState.ended]: ['已结束', pale],
  [FlightOrderState.notPaid]: ['支付失败', red],
}
const rechs: Record<RechState, View> = {
  [RechState.sending]: ['待发送', blue],
  [RechState.notSent]: ['发送失败', red],
  [RechState.open]: ['待审核', blue],
  [RechState.accepted]: ['受理中', blue],
  [RechState.done]: ['退改成功', green],
  [RechState.failed]: ['退改失败', red],
  [RechState.rejected]: ['被驳回', red],
}
const policies: Record<PolicyState, View> = {
  [PolicyState.underWay]: ['处理中', blue],
  [PolicyState.underWayB]: ['处理中', blue],
  [PolicyState.failed]: ['投保失败', red],
  [PolicyState.inForce]: ['投保成功', stay],
  [PolicyState.ended]: ['已过保期', pale],
  [PolicyState.givenBack]: ['已退保', slate],
  [PolicyState.cancelled]: ['已取消', red],
  [PolicyState.beingGivenBack]: ['退保中…', slate],
  [PolicyState.underWayC]: ['处理中', blue],
}

const tables = {
  getHotelStatus: hotels,
  getFlyStatus: flights,
  getLoanStatus: loans,
  getReimStatus: reimbursement,
  getMatterStatus: matters,
  getRechStatus: rechs,
  getQuotaStatus: quotas,
  getInsStatus: policies,
} satisfies Record<string, Table>

type LookUp = (code: string | number | undefined) => StatusViewRecord | undefined

const lookUp =
  (table: Table): LookUp =>
  (code) => {
    const found = Object.hasOwn(table, String(code)) ? table[String(code)] : undefined
    return found && { name: found[0], color: found[1] }
  }

export const statuses = {
  ...(Object.fromEntries(Object.entries(tables).map(([name, table]) => [name, lookUp(table)])) as Record<
    keyof typeof tables,
    LookUp
  >),

  // No page calls this.
  getInsLabel: (code: unknown) =>
    code === PolicyState.failed ? '投保失败' : code === PolicyState.givenBack ? '已退保' : '',
}
