// What costs are booked to: accounting units, and the values of each accounting type.
import { Need, Use } from '../../src/shared/codes/accounting'
import type { AccountingCode, AccountingType } from '../../src/shared/records/org'

export const accountingUnits = [
  { accountingUnitId: 'a-1', accountingUnitName: '总部', accountingUnitState: Use.current },
  { accountingUnitId: 'a-2', accountingUnitName: '北京分公司', accountingUnitState: Use.current },
  { accountingUnitId: 'a-3', accountingUnitName: '上海分公司', accountingUnitState: Use.current },
  { accountingUnitId: 'a-4', accountingUnitName: '旧核算单位', accountingUnitState: Use.ended },
]

const projects = ['一', '二', '三', '四', '五', '六', '七', '八']

export const accountingTypes: (AccountingType & { values: AccountingCode[] })[] = [
  {
    code: 'PROJECT',
    name: '项目',
    remarks: Use.current,
    extattr1: Need.required,
    values: [
      ...projects.map((number, index) => ({
        code: `PJ0${index + 1}`,
        name: `项目${number}`,
        extattr3: Use.current,
      })),
      { code: 'PJ09', name: '停用项目', extattr3: Use.ended },
    ],
  },
  {
    code: 'CONTRACT',
    name: '合同',
    remarks: Use.current,
    extattr1: Need.optional,
    values: ['一', '二', '三'].map((number, index) => ({
      code: `HT0${index + 1}`,
      name: `合同${number}`,
      extattr3: Use.current,
    })),
  },
  { code: 'OLDITEM', name: '旧科目', remarks: Use.ended, extattr1: Need.optional, values: [] },
]
