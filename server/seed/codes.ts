// The code tables: what a code of a record means in words.
import { lookUp } from '../answers'

interface CostItem {
  code: string
  name: string
  /** may be chosen for a consumption record */
  open: boolean
}

const item = (code: string, name: string, open = true): CostItem => ({ code, name, open })

export const costItems: CostItem[] = [
  item('11', '飞机票'),
  item('12', '火车票'),
  item('13', '车船票'),
  item('14', '车辆使用'),
  item('15', '快递费'),
  item('16', '补助', false),
  item('17', '办公费'),
  item('18', '通讯费'),
  item('19', '市内交通'),
  item('20', '餐饮费'),
  item('21', '保险费'),
  item('22', '退改服务费'),
  item('23', '手续费', false),
  item('30', '住宿费'),
  item('31', '福利费', false),
  item('32', '培训费'),
  item('33', '维修费'),
  item('99', '其他'),
]

const reimStatus = {
  10: '暂存',
  20: '审核中',
  22: '审核中',
  24: '待支付',
  26: '已拒绝',
  28: '已拒绝',
  30: '支付中',
  90: '已结清',
  95: '已作废',
}

export const codeTables = {
  REIM_ITEM: Object.fromEntries(costItems.map(({ code, name }) => [code, name])),
  REIM_TYPE: { 10: '差旅报销', 20: '招待报销', 30: '市内交通报销', 40: '日常报销' },
  REIM_STATUS: reimStatus,
  LOAN_STATUS: { ...reimStatus, 32: '待还款', 92: '坏账' },
  LOAN_USE: { 10: '差旅借款', 20: '备用金', 30: '采购借款' },
  MATTER_TYPE: { 10: '出差申请', 20: '采购申请', 30: '用印申请', 40: '其他事项' },
  MATTER_STATUS: { 10: '暂存', 20: '审核中', 24: '已取消', 26: '已拒绝', 90: '已通过', 95: '已作废' },
  PAY_TYPE: { 0: '现金还款', 2: '报销冲抵' },
  INVOICE_KIND: { 1: '增值税专用发票', 2: '增值税普通发票' },
  TRIP_DIR: { 1: '去程', 2: '返程', 3: '中转' },
  TRIP_METHOD: { 1: '飞机', 2: '火车', 3: '汽车' },
  CERTIFICATE_TYPE: { 11: '身份证', 12: '护照', 13: '港澳居民往来大陆通行证', 14: '台胞证' },
  BIZ_TYPE: { ASSIGNMENT: '待办审批', APPLY_PROGRESS: '申请进度', SYS: '系统消息', BULLETIN: '公告' },
  AIRLINES: { XA: '东晨', XB: '南屿', XC: '北岭航' },
  SHOP_TYPE: { '01': '中餐', '02': '西餐', '03': '日料', '04': '快餐', '05': '咖啡茶饮' },
}

/** The name that a table gives a code; "" for an unknown one. */
export const codeName = (type: keyof typeof codeTables, code: string): string =>
  lookUp<string>(codeTables[type], code) ?? ''
