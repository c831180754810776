import { ClaimState, ClaimType } from '#domain/codes/claims'
import { lookUp } from '#domain/codes/code'
import { InvoiceKind } from '#domain/codes/invoices'
import { CostKind } from '#domain/codes/lines'
import { LoanState, LoanUse, RepayWay } from '#domain/codes/loans'
import { MessageKind } from '#domain/codes/messages'
import { IdentityType } from '#domain/codes/people'
import { MatterState, MatterType, TripDirection, TripMethod } from '#domain/codes/trips'
import type { CodeTable } from '#domain/records/shared'

/** The cost kinds that users can't choose when they add a consumption record. */
export const closedKinds: readonly CostKind[] = [CostKind.allowance, CostKind.handling, CostKind.welfare]

const reimStatus: Record<ClaimState, string> = {
  [ClaimState.draft]: '暂存',
  [ClaimState.open]: '审核中',
  [ClaimState.passedOn]: '审核中',
  [ClaimState.toPay]: '待支付',
  [ClaimState.sentBack]: '已拒绝',
  [ClaimState.rejected]: '已拒绝',
  [ClaimState.paying]: '支付中',
  [ClaimState.settled]: '已结清',
  [ClaimState.voided]: '已作废',
}

/** Returns `names`. The type check fails if a code has no name. */
const named = <Code extends string>(names: Record<Code, string>) => names

export const codeTables = {
  REIM_ITEM: named<CostKind>({
    [CostKind.flight]: '飞机票',
    [CostKind.train]: '火车票',
    [CostKind.coach]: '车船票',
    [CostKind.car]: '车辆使用',
    [CostKind.courier]: '快递费',
    [CostKind.allowance]: '补助',
    [CostKind.office]: '办公费',
    [CostKind.phone]: '通讯费',
    [CostKind.localTravel]: '市内交通',
    [CostKind.meal]: '餐饮费',
    [CostKind.insurance]: '保险费',
    [CostKind.ticketChange]: '退改服务费',
    [CostKind.handling]: '手续费',
    [CostKind.stay]: '住宿费',
    [CostKind.welfare]: '福利费',
    [CostKind.training]: '培训费',
    [CostKind.repair]: '维修费',
    [CostKind.other]: '其他',
  }),
  REIM_TYPE: named<ClaimType>({
    [ClaimType.travel]: '差旅报销',
    [ClaimType.guests]: '招待报销',
    [ClaimType.localTravel]: '市内交通报销',
    [ClaimType.daily]: '日常报销',
  }),
  REIM_STATUS: reimStatus,
  LOAN_STATUS: named<LoanState>({
    ...reimStatus,
    [LoanState.toRepay]: '待还款',
    [LoanState.writtenOff]: '坏账',
  }),
  LOAN_USE: named<LoanUse>({
    [LoanUse.travel]: '差旅借款',
    [LoanUse.pettyCash]: '备用金',
    [LoanUse.purchase]: '采购借款',
  }),
  MATTER_TYPE: named<MatterType>({
    [MatterType.trip]: '出差申请',
    [MatterType.purchase]: '采购申请',
    [MatterType.seal]: '用印申请',
    [MatterType.other]: '其他事项',
  }),
  MATTER_STATUS: named<MatterState>({
    [MatterState.draft]: '暂存',
    [MatterState.open]: '审核中',
    [MatterState.cancelled]: '已取消',
    [MatterState.sentBack]: '已拒绝',
    [MatterState.passed]: '已通过',
    [MatterState.voided]: '已作废',
  }),
  PAY_TYPE: named<RepayWay>({ [RepayWay.cash]: '现金还款', [RepayWay.claim]: '报销冲抵' }),
  INVOICE_KIND: named<InvoiceKind>({
    [InvoiceKind.special]: '增值税专用发票',
    [InvoiceKind.ordinary]: '增值税普通发票',
  }),
  TRIP_DIR: named<TripDirection>({
    [TripDirection.there]: '去程',
    [TripDirection.back]: '返程',
    [TripDirection.between]: '中转',
  }),
  TRIP_METHOD: named<TripMethod>({
    [TripMethod.plane]: '飞机',
    [TripMethod.train]: '火车',
    [TripMethod.car]: '汽车',
  }),
  CERTIFICATE_TYPE: named<IdentityType>({
    [IdentityType.card]: '身份证',
    [IdentityType.passport]: '护照',
    [IdentityType.hongKongMacau]: '港澳居民往来大陆通行证',
    [IdentityType.taiwan]: '台胞证',
  }),
  BIZ_TYPE: named<MessageKind>({
    [MessageKind.task]: '待办审批',
    [MessageKind.progress]: '申请进度',
    [MessageKind.system]: '系统消息',
    [MessageKind.systemFault]: '系统消息',
    [MessageKind.notice]: '公告',
  }),
  AIRLINES: { XA: '东晨', XB: '南屿', XC: '北岭航' },
  SHOP_TYPE: { '01': '中餐', '02': '西餐', '03': '日料', '04': '快餐', '05': '咖啡茶饮' },
} satisfies Record<CodeTable, object>

/** Returns the name of a code, "" for an unknown one: codeName('REIM_ITEM', CostKind.stay) is 住宿费. */
export const codeName = (type: keyof typeof codeTables, code: string): string =>
  lookUp<string>(codeTables[type], code) ?? ''
