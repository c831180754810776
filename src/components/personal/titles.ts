// The fields of an invoice title in its form, with their limits and error messages.
import { TitleKind } from '#domain/codes/titles'
import type { InvoiceTitle } from '#domain/records/title'
import { limits } from '#domain/rules/limits'
import { checks } from '@/shared/business/validators'

type Field = 'entName' | 'taxNo' | 'taxAddr' | 'taxTel' | 'taxBankName' | 'taxAccountNo'

interface Row {
  field: Field
  label: string
  placeholder: string
  /** the validation error if the field is empty */
  missing: string
  removeSpaces?: boolean
  /** the maximum length; the rest of the input is cut off */
  limit?: number
  /** the toast that tells the user that the input was cut off */
  tooLong?: string
}

const { title: titleLimits } = limits

export const titleRows: Row[] = [
  {
    field: 'entName',
    label: '发票抬头',
    placeholder: '公司名称',
    missing: '请输入公司名称',
    limit: titleLimits.entName.max,
    tooLong: `公司名称不能超过${titleLimits.entName.max}个字`,
  },
  {
    field: 'taxNo',
    label: '公司税号',
    placeholder: '请输入公司纳税人识别号',
    missing: '请输入公司税号',
    removeSpaces: true,
    limit: titleLimits.taxNo.max,
    tooLong: `公司纳税人识别号不能超过${titleLimits.taxNo.max}位`,
  },
  {
    field: 'taxAddr',
    label: '注册地址',
    placeholder: '请输入公司税务登记地址',
    missing: '请输入公司注册地址',
    limit: titleLimits.taxAddr.max,
    tooLong: `公司税务登记地址不能超过${titleLimits.taxAddr.max}个字`,
  },
  {
    field: 'taxTel',
    label: '公司电话',
    placeholder: '请输入公司税务登记电话',
    missing: '请输入公司电话',
    removeSpaces: true,
  },
  {
    field: 'taxBankName',
    label: '开户银行',
    placeholder: '请输入开户行名称',
    missing: '请输入开户银行名称',
    limit: titleLimits.taxBankName.max,
    tooLong: `开户行名称不能超过${titleLimits.taxBankName.max}个字`,
  },
  {
    field: 'taxAccountNo',
    label: '银行账号',
    placeholder: '请输入开户银行账号',
    missing: '请输入开户银行账号',
    removeSpaces: true,
    limit: titleLimits.taxAccountNo.max,
    tooLong: `开户银行账号不能超过${titleLimits.taxAccountNo.max}位`,
  },
]

/** Returns the first validation error of an invoice title. Lengths aren't checked: the form cuts off longer texts. */
export function validateTitle(title: Record<Field, string>): string | undefined {
  for (const { field, missing } of titleRows) {
    if (!title[field].trim()) return missing
    if (field === 'taxTel' && !checks.checkTel(title.taxTel)) return '请输入正确的电话号码'
  }
  return undefined
}

/** Returns whether the user can't edit a title, because it belongs to the company. */
export const isReadOnly = ({ infoKind }: Partial<Pick<InvoiceTitle, 'infoKind'>>) =>
  infoKind === TitleKind.company
