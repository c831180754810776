// The accounting information of a form, which the widget `account-info` shows.
import { reactive, ref } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '#domain/assign'
import { AccountingState, Requirement, Scene, SceneSetting } from '#domain/codes/accounting'
import { isOneOf } from '#domain/codes/code'
import type { AccountingType } from '#domain/records/org'
import type { AccountingRowRecord, AccountingViewRecord } from '#domain/records/shared'
import type { DeptRefRecord } from '@/between-pages/home'
import { useWhenStored } from '@/composables/data/use-when-stored'
import type { SubmitBlocker } from '@/composables/sending/submit-blockers'
import { useShared, type Api } from '@/shared'
import { optionalData } from '@/shared/outcomes'
import { tones } from '@/shared/tones'
import { useOptionalData } from './use-optional-data'
import { usePageResult } from './use-page-result'

/** Returns a form's accounting rows in the format of the widget `account-info-detail`; `[]` for undefined. */
export const accountingView = (rows: AccountingRowRecord[] = []): AccountingViewRecord[] =>
  rows.map(({ name, accountname = '' }) => ({ typeName: name, accountingName: accountname }))

/** Loads the company's accounting types. Resolves to undefined if the outcome of the request is unknown. */
export async function loadAccountingTypes(request: Api['request']): Promise<AccountingType[] | undefined> {
  const types = await optionalData(request('accountingCodeList', { remarks: AccountingState.current }), [])
  return types?.filter(({ remarks }) => remarks === AccountingState.current)
}

/** An accounting value of a saved record or application, such as its project: `accountingType` is then "PROJECT". */
interface SavedAccounting {
  accountingType: string
  accountingCode: string
  name: string
}

const { plain: dark, faint: prompt } = tones
const noValue = { accountname: '请选择', accountcolor: prompt, fontstyle: 'normal', accountingCode: '' }

interface AccountingOptions {
  /**
   * whether the form changes an existing order: only the user's own department is then proposed, not that of the form
   * submitted last
   */
  isForExistingOrder?: boolean
}

/**
 * Returns the accounting information of a form: a row with a value for each accounting type of the company, such as
 * projects, and the department that bears the cost. `scene` is the kind of form: the company decides which kinds show
 * the rows and the department.
 *
 *     const accounting = useAccounting(Scene.trips)
 *     void accounting.load()
 *     void accounting.presetRows() // In a form with saved values, call `fill` and `setDepartment` instead.
 *     const onSubmit = useSubmission('trip', {
 *       ready: () => [accounting.ready()],
 *       validate: accounting.validate,
 *       form: () => ({ ...trip, acntDeptId: accounting.acntDeptId.value, accountingCode: accounting.codes() }),
 *       beforeSend: accounting.remember,
 *     })
 *
 * The form shows the information with `<AccountInfo v-if="accounting.isShown()" v-bind="accounting.block" />`.
 */
export function useAccounting(scene: Scene, { isForExistingOrder = false }: AccountingOptions = {}) {
  const phone = usePhone()
  const { api, utils } = useShared()

  /** the text style of proposed values: italics tell the user to check a value */
  const proposed = {
    fontstyle: 'italic',
    accountcolor: phone.environment.platform === 'iOS' ? tones.proposed : dark,
  }
  const block = reactive({
    showdepartment: false,
    /** whether the form shows the accounting rows; undefined if the company's setting hasn't loaded or doesn't exist */
    showaccountlist: undefined as boolean | undefined,
    feepart: '请选择费用部门',
    feecolor: prompt,
    fontstyle: 'italic',
    accountarr: [] as AccountingRowRecord[],
  })
  const shownRows = () => (block.showaccountlist ? block.accountarr : [])

  const acntDeptId = ref('')
  const shownDept = () => (block.showdepartment ? acntDeptId.value : '')

  function setDepartment({ id, name }: Partial<DeptRefRecord>, fontstyle?: 'normal' | 'italic') {
    // The server sends no name if the company has removed the department.
    if (!id || !name) return
    acntDeptId.value = id
    const feecolor = fontstyle === 'italic' ? proposed.accountcolor : dark
    assign(block, { feepart: name, feecolor, fontstyle: fontstyle ?? block.fontstyle })
  }
  usePageResult('depttravel', 'components/personal/org-dept', ({ result }) => {
    if (result) setDepartment({ id: result.deptId, name: result.deptName }, 'normal')
  })

  async function presetDepartment() {
    const last = isForExistingOrder ? undefined : await utils.read('feepartInfo')
    const own = await utils.read('deptInfo')
    // Take the user's own department from `deptInfo`: the company may have renamed it since the last form.
    const preset = last?.id && last.id !== own?.id ? last : own
    if (preset && !acntDeptId.value) setDepartment(preset, 'italic')
  }
  useWhenStored(
    () => utils.read('deptInfo'),
    () => block.showdepartment && presetDepartment(),
  )
  /** Proposes the user's department from the server if none is set. Resolves to false if loading it fails. */
  async function ensureDepartment(): Promise<boolean> {
    if (acntDeptId.value) return true
    const staff = await optionalData(api.requestSilently('userGet'), null)
    if (!acntDeptId.value) setDepartment({ id: staff?.dept?.deptId, name: staff?.dept?.deptName }, 'italic')
    return staff !== undefined
  }

  /** the values that were passed to `fill` */
  let saved: Omit<AccountingRowRecord, 'name'>[] = []
  let hasTypes = false
  /** Shows a row for each of the company's accounting types. Rows that the form already has keep their values. */
  function showTypes(types: AccountingType[]) {
    hasTypes = true
    block.accountarr = types.flatMap((type) => {
      const isOfType = ({ code }: { code: string }) => code === type.code
      const rows = block.accountarr.filter(isOfType)
      const shown = rows.length ? rows : [{ ...noValue, ...saved.find(isOfType) }]
      // Copy only the value: if `type` has no `extattr1`, it is optional, even if it was required in the last form.
      return shown.map(({ accountname, accountcolor, fontstyle, accountingCode }) => ({
        ...type,
        accountname,
        accountcolor,
        fontstyle,
        accountingCode,
      }))
    })
  }
  phone.channel('accountarr').listen(({ data }) => showTypes(JSON.parse(data) as AccountingType[]))
  usePageResult('accountListNoti', 'components/common/account-info-list', ({ type, index, item }) => {
    // Use the row at `index`. If the rows have changed while the picker was open, use the first row of this `type`.
    const row = [block.accountarr[Number(index)], ...block.accountarr].find((one) => one?.code === type)
    const value = {
      accountname: item.name,
      accountcolor: dark,
      fontstyle: 'normal',
      accountingCode: item.code,
    }
    if (row) assign(row, item.name ? value : noValue)
  })

  /** Loads the company's setting `code`. Resolves to null if there is none, otherwise to whether it lists this form. */
  async function loadSetting(code: SceneSetting, request: Api['request']) {
    const settings = await optionalData(request('accountConfig', { code }), null)
    return settings && !!settings[code]?.some((setting) => isOneOf(setting, scene))
  }
  const config = useOptionalData('核算信息', async (request) => {
    const [showsRows, showsDepartment] = await Promise.all([
      scene === Scene.loans ? false : loadSetting(SceneSetting.values, request),
      loadSetting(SceneSetting.department, request),
    ])
    if (showsDepartment) await presetDepartment()
    // If a retry fails, keep the settings that have loaded before.
    block.showaccountlist = showsRows ?? block.showaccountlist
    block.showdepartment = showsDepartment ?? block.showdepartment
    return showsRows !== undefined && showsDepartment !== undefined
  })

  async function ready(): Promise<SubmitBlocker | undefined> {
    const blocker = await config.ready()
    if (block.showaccountlist && !hasTypes) {
      const types = await loadAccountingTypes(api.requestSilently)
      if (types) showTypes(types)
    }
    // A form with saved values can be submitted without the rows: `codes` then returns the saved values.
    const hasRows = saved.length > 0 || (!blocker && (!block.showaccountlist || hasTypes))
    const hasDepartment = !block.showdepartment || (await ensureDepartment())
    const missing = [hasRows ? '' : '核算信息', hasDepartment ? '' : '费用部门'].filter(Boolean)
    return missing.length ? { missing } : undefined
  }

  return {
    /** the props of the widget `account-info` */
    block,
    /** the id of the department that bears the cost */
    acntDeptId,
    /** Returns whether to show the widget `account-info`. */
    isShown: () => !!block.showdepartment || !!block.showaccountlist,
    /**
     * Loads whether this form shows accounting rows and a department, and resolves to whether loading has succeeded. If
     * the form shows a department, calls `presetDepartment`.
     */
    load: config.load,
    /**
     * Waits for the accounting rows and the department, and tries once more if loading has failed. Call it when the
     * user submits the form, and pass its promise to `useSubmission` (option `ready`) or `useSubmitBlockers`.
     */
    ready,
    /** Sets the department. Does nothing if `id` or `name` is missing. The `fontstyle` "italic" marks a proposal. */
    setDepartment,
    /**
     * Proposes the department of the form that was submitted last, or else the user's own, even if this form shows no
     * department. Does nothing if a department is already set. Call it if the saved values have no department.
     */
    presetDepartment,
    /** Proposes the accounting values of the form that was submitted last. */
    async presetRows(): Promise<void> {
      const last = (await utils.read('accountArrList')) ?? []
      if (!hasTypes)
        block.accountarr = last.map((row) => ({ ...row, ...(row.accountingCode ? proposed : noValue) }))
    },
    /**
     * Fills in the accounting values of a saved record, also in rows that load later. Set `arePresets` if the values
     * are only a proposal, which the user should check.
     */
    fill(entries: SavedAccounting[], arePresets = false): void {
      saved = entries.map(({ accountingType: code, accountingCode, name: accountname }) => ({
        code,
        accountname,
        accountingCode,
        ...(arePresets ? proposed : { accountcolor: dark }),
      }))
      for (const row of block.accountarr)
        assign(
          row,
          saved.find(({ code }) => code === row.code),
        )
    },
    /** For the option `validate` of `useSubmission`: returns an error if a required row has no value. */
    validate: (): string | undefined =>
      shownRows().some((row) => row.extattr1 === Requirement.required && !row.accountingCode)
        ? '请选择核算信息'
        : undefined,
    /**
     * Returns the accounting codes for the request, one for each row that the form shows: "" for a row without a value.
     * If there are no rows, returns the codes that were passed to `fill`, or `[]` if this kind of form never has rows.
     */
    codes(): string[] {
      const rows = block.showaccountlist === false ? [] : shownRows().length ? shownRows() : saved
      return rows.map(({ accountingCode = '' }) => accountingCode)
    },
    /**
     * Returns the rows that have a value, and the name of the department. Pass them to a page that shows the values
     * before they are sent. The name is "" if the form doesn't show the department.
     */
    chosen: () => ({
      accountArr: shownRows().filter((row) => row.accountingCode),
      acntDeptName: shownDept() && block.feepart,
    }),
    /**
     * Stores the accounting rows and the department as the proposal for the next new form. If this form doesn't show
     * the rows or the department, their last proposal stays.
     */
    remember(): void {
      if (shownRows().length) void utils.write('accountArrList', shownRows())
      if (shownDept()) void utils.write('feepartInfo', { id: shownDept(), name: block.feepart })
    },
  }
}
