// The accounting information of a form: which rows the company wants, what was chosen for them,
// and the department that bears the cost. `account-info` draws it.
import { reactive } from 'vue'
import { usePhone } from '@/phone'
import {
  useShared,
  type AccountingChoiceRecord,
  type AccountingRowRecord,
  type DeptChoiceRecord,
  type DeptRefRecord,
} from '@/shared'
import { useAnswer } from './use-answer'

/** The company's settings name the forms by these codes. */
export type Scene = '1' | '2' | '3' | '4'

/** A value that a saved record already holds for one type. */
export interface SavedAccounting {
  accountingType: string
  accountingCode: string
  name: string
}

const dark = '#291a1c'
const prompt = '#a8b0bd'
const none = '请选择'
const noDepartment = '请选择费用部门'

export type Accounting = ReturnType<typeof useAccounting>

export function useAccounting(scene: Scene) {
  const phone = usePhone()
  const { api, utils } = useShared()
  const carriedOver = phone.environment.platform === 'iOS' ? '#1A535C' : dark

  const form = reactive({
    showaccountlist: false,
    showdepartment: false,
    rows: [] as AccountingRowRecord[],
    acntDeptId: '',
    department: { name: noDepartment, color: prompt, fontstyle: 'italic' },
  })
  let saved: SavedAccounting[] = []
  let hasRows = false

  async function isOn(code: string): Promise<boolean> {
    const { data } = await api.ask('accountConfig', { code })
    return !!data?.[code]?.map(String).includes(scene)
  }

  function setDepartment({ id, name }: DeptRefRecord, fontstyle = form.department.fontstyle) {
    form.acntDeptId = id
    form.department = { name, color: dark, fontstyle }
  }

  /** Takes the department of the last form, else the user's own, unless one is set already. */
  async function presetDepartment() {
    const last = await utils.read<DeptRefRecord>('feepartInfo')
    const preset = last?.id ? last : await utils.read<DeptRefRecord>('deptInfo')
    if (preset?.id && !form.acntDeptId) setDepartment(preset)
  }

  function fillSaved() {
    for (const row of form.rows) {
      const own = saved.find((entry) => entry.accountingType === row.code)
      if (own) {
        Object.assign(row, { accountname: own.name, accountcolor: dark, accountingCode: own.accountingCode })
      }
    }
  }

  phone.channel('accountarr').listen<string>(({ data }) => {
    // The block of this form answers once; what comes later is for another form.
    if (hasRows || !phone.alive()) return
    hasRows = true
    form.rows = JSON.parse(data) as AccountingRowRecord[]
    fillSaved()
  })
  useAnswer<AccountingChoiceRecord>(
    'accountListNoti',
    ['components/common/account-info-list'],
    ({ index, item }) => {
      const row = form.rows[Number(index)]
      if (!row) return
      Object.assign(row, {
        accountname: item.name || none,
        accountcolor: item.name ? dark : prompt,
        fontstyle: 'normal',
        accountingCode: item.code,
      })
    },
  )
  useAnswer<DeptChoiceRecord>('depttravel', ['components/personal/org-dept'], ({ result }) => {
    if (result) setDepartment({ id: result.deptId, name: result.deptName }, 'normal')
  })

  return {
    form,
    /** Reads what the company wants to see in this form. */
    async load(): Promise<void> {
      form.showaccountlist = scene !== '4' && (await isOn('ORG_ACCOUNTING_CONFIG'))
      form.showdepartment = await isOn('ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG')
      if (form.showdepartment) await presetDepartment()
    },
    presetDepartment,
    setDepartment,
    /** A new form starts with the values of the last one. */
    async presetRows(): Promise<void> {
      const last = await utils.read<AccountingRowRecord[]>('accountArrList')
      if (!last || hasRows) return
      form.rows = last.map((row) =>
        row.accountname === none
          ? { ...row, fontstyle: 'normal' }
          : { ...row, fontstyle: 'italic', accountcolor: carriedOver },
      )
    },
    /** A saved record brings its own values; they are laid over the rows as soon as both are there. */
    fill(entries: SavedAccounting[]): void {
      saved = entries
      fillSaved()
    },
    /** The first thing that is missing, in the words of the form. */
    missing(): string | undefined {
      if (form.showdepartment && !form.acntDeptId) return noDepartment
      const isEmpty = (row: AccountingRowRecord) => String(row.extattr1) === '1' && !row.accountingCode
      return form.showaccountlist && form.rows.some(isEmpty) ? '请选择核算信息' : undefined
    },
    /** One code a row; where no rows could be had, a saved record keeps the codes it has. */
    codes(): string[] {
      if (!hasRows && saved.length) return saved.map((entry) => entry.accountingCode)
      return form.rows.map((row) => row.accountingCode ?? '')
    },
    /** Keeps the values for the next new form. */
    remember(): void {
      void phone.storage.write('accountArrList', JSON.stringify(form.rows))
      const department = { id: form.acntDeptId, name: form.department.name }
      void phone.storage.write('feepartInfo', JSON.stringify(department))
    },
  }
}
