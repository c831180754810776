// The fields of an invoice title, as the form asks for them and as a card shows them.
import { limits } from '@/rules/limits'
import { checks } from '@/shared/business/validators'
import { TitleKind } from '@/shared/codes/titles'
import type { InvoiceTitle } from '@/shared/records/title'

type Field = 'entName' | 'taxNo' | 'taxAddr' | 'taxTel' | 'taxBankName' | 'taxAccountNo'

interface Row {
  field: Field
  label: string
  placeholder: string
  /** said when it is empty */
  missing: string
  /** numbers are kept without blanks */
  isNumber?: boolean
  limit?: number
  /** said when more is typed; the rest is cut */
  tooLong?: string
}

const { title: most } = limits

export const titleRows: Row[] = [
  {
    field: 'entName',
    label: '发票抬头',
    placeholder: '公司名称',
    missing: '请输入公司名称',
    limit: most.entName.max,
    tooLong: `公司名称不能超过${most.entName.max}个字`,
  },
  {
    field: 'taxNo',
    label: '公司税号',
    placeholder: '请输入公司纳税人识别号',
    missing: '请输入公司税号',
    isNumber: true,
    limit: most.taxNo.max,
    tooLong: `公司纳税人识别号不能超过${most.taxNo.max}位`,
  },
  {
    field: 'taxAddr',
    label: '注册地址',
    placeholder: '请输入公司税务登记地址',
    missing: '请输入公司注册地址',
    limit: most.taxAddr.max,
    tooLong: `公司税务登记地址不能超过${most.taxAddr.max}个字`,
  },
  {
    field: 'taxTel',
    label: '公司电话',
    placeholder: '请输入公司税务登记电话',
    missing: '请输入公司电话',
    isNumber: true,
  },
  {
    field: 'taxBankName',
    label: '开户银行',
    placeholder: '请输入开户行名称',
    missing: '请输入开户银行名称',
    limit: most.taxBankName.max,
    tooLong: `开户行名称不能超过${most.taxBankName.max}个字`,
  },
  {
    field: 'taxAccountNo',
    label: '银行账号',
    placeholder: '请输入开户银行账号',
    missing: '请输入开户银行账号',
    isNumber: true,
    limit: most.taxAccountNo.max,
    tooLong: `开户银行账号不能超过${most.taxAccountNo.max}位`,
  },
]

/** The first thing that is wrong, from the top of the form to its end. */
export function validateTitle(title: Record<Field, string>): string | undefined {
  for (const { field, missing } of titleRows) {
    if (!title[field]) return missing
    if (field === 'taxTel' && !checks.checkTel(title.taxTel)) return '请输入正确的电话号码'
  }
  return undefined
}

export const isReadOnly = ({ infoKind }: Partial<Pick<InvoiceTitle, 'infoKind'>>) =>
  infoKind === TitleKind.company
