// The name and colour of a status on lists and detail pages, by the server's code.
import { ClaimState } from '../codes/claims'
import { LoanState } from '../codes/loans'
import { QuotaState } from '../codes/quotas'
import { MatterState } from '../codes/trips'
import type { StatusViewRecord } from '../records/shared'
import { tones } from '../tones'

const { active: blue, danger: red, done: green, stay, over: slate, faint: pale } = tones

type Table = Record<string, [name: string, color: string]>

const reimbursement: Record<ClaimState, [name: string, color: string]> = {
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

const loans: Record<LoanState, Table[string]> = {
  ...reimbursement,
  [LoanState.toRepay]: ['待还款', blue],
  [LoanState.writtenOff]: ['坏账', red],
}
const matters: Record<MatterState, Table[string]> = {
  [MatterState.draft]: ['暂存', blue],
  [MatterState.open]: ['审核中', blue],
  [MatterState.cancelled]: ['已取消', red],
  [MatterState.sentBack]: ['已拒绝', red],
  [MatterState.passed]: ['已通过', green],
  [MatterState.voided]: ['已作废', red],
}
const quotas: Record<QuotaState, Table[string]> = {
  [QuotaState.open]: ['待审批', blue],
  [QuotaState.passed]: ['已通过', green],
  [QuotaState.rejected]: ['已驳回', red],
}

const tables = {
  getHotelStatus: {
    '1': ['待审批', blue],
    '2': ['已驳回', red],
    '3': ['处理中…', blue],
    '4': ['订单失败', red],
    '5': ['待入住', stay],
    '6': ['已入住', stay],
    '7': ['已离店', slate],
    '8': ['订单取消', red],
    '9': ['未到店', red],
    '10': ['支付失败', red],
  },
  getFlyStatus: {
    '18': ['处理中', blue],
    '19': ['提交失败', red],
    '20': ['待审批', blue],
    '21': ['出票中…', blue],
    '22': ['已出票', blue],
    '23': ['有退改记录', tones.changed],
    '24': ['订单取消', red],
    '25': ['出票失败', red],
    '26': ['已驳回', red],
    '27': ['已结束', pale],
    '28': ['支付失败', red],
  },
  getLoanStatus: loans,
  getReimStatus: reimbursement,
  getMatterStatus: matters,
  getRechStatus: {
    '18': ['待发送', blue],
    '19': ['发送失败', red],
    '20': ['待审核', blue],
    '21': ['受理中', blue],
    '22': ['退改成功', green],
    '23': ['退改失败', red],
    '24': ['被驳回', red],
  },
  getQuotaStatus: quotas,
  getInsStatus: {
    '0': ['处理中', blue],
    '01': ['处理中', blue],
    '10': ['投保失败', red],
    '11': ['投保成功', stay],
    '12': ['已过保期', pale],
    '13': ['已退保', slate],
    '14': ['已取消', red],
    '15': ['退保中…', slate],
    '101': ['处理中', blue],
  },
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
  getInsLabel: (code: unknown) => (code === '10' ? '投保失败' : code === '13' ? '已退保' : ''),
}
