// Sample data: the accounting units (核算单位), and the accounting values of each type, such as projects.
import { AccountingState, Requirement } from '#domain/codes/accounting'
import type { AccountingCode, AccountingType } from '#domain/records/org'

export const accountingUnits = [
  { accountingUnitId: 'a-1', accountingUnitName: '总部', accountingUnitState: AccountingState.current },
  { accountingUnitId: 'a-2', accountingUnitName: '北京分公司', accountingUnitState: AccountingState.current },
  { accountingUnitId: 'a-3', accountingUnitName: '上海分公司', accountingUnitState: AccountingState.current },
  { accountingUnitId: 'a-4', accountingUnitName: '旧核算单位', accountingUnitState: AccountingState.ended },
]

const projects = ['一', '二', '三', '四', '五', '六', '七', '八']

export const accountingTypes: (AccountingType & { values: AccountingCode[] })[] = [
  {
    code: 'PROJECT',
    name: '项目',
    remarks: AccountingState.current,
    extattr1: Requirement.required,
    values: [
      ...projects.map((number, index) => ({
        code: `PJ0${index + 1}`,
        name: `项目${number}`,
        extattr3: AccountingState.current,
      })),
      { code: 'PJ09', name: '停用项目', extattr3: AccountingState.ended },
    ],
  },
  {
    code: 'CONTRACT',
    name: '合同',
    remarks: AccountingState.current,
    extattr1: Requirement.optional,
    values: ['一', '二', '三'].map((number, index) => ({
      code: `HT0${index + 1}`,
      name: `合同${number}`,
      extattr3: AccountingState.current,
    })),
  },
  {
    code: 'OLDITEM',
    name: '旧科目',
    remarks: AccountingState.ended,
    extattr1: Requirement.optional,
    values: [],
  },
]
