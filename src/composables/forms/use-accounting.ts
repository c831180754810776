// The accounting information of a form: the rows that the company requires, their values, and the department that bears
// the cost. The widget `account-info` shows it.
import { reactive, ref } from 'vue'
import { usePhone } from '@/phone'
import { useWhenStored } from '@/composables/data/use-when-stored'
import {
  useShared,
  type AccountingRowRecord,
  type AccountingViewRecord,
  type Api,
  type DeptRefRecord,
} from '@/shared'
import { assign } from '@/shared/assign'
import { Requirement, Scene, SceneSetting } from '@/shared/codes/accounting'
import { isOneOf } from '@/shared/codes/code'
import { optionalData } from '@/shared/outcomes'
import type { AccountingType } from '@/shared/records/org'
import { tones } from '@/shared/tones'
import { useOptionalData, type SubmitBlocker, type SubmitWord } from './use-optional-data'
import { usePageResult } from './use-page-result'

/** An accounting value of a saved record or application, such as its project: `accountingType` is then "PROJECT". */
interface SavedAccounting {
  accountingType: string
  accountingCode: string
  name: string
}

/** Returns a form's accounting rows in the format of the widget `account-info-detail`; `[]` for undefined. */
export const accountingView = (rows: AccountingRowRecord[] = []): AccountingViewRecord[] =>
  rows.map(({ name, accountname = '' }) => ({ typeName: name, accountingName: accountname }))

const { plain: dark, faint: prompt } = tones
const none = '请选择'

type Typed = Pick<AccountingRowRecord, 'code'>
const isOf = (type: unknown) => (row: Typed | undefined) => !!row && String(row.code) === String(type)

/**
 * Returns the rows for the company's current accounting types. A type keeps the values and styles that it has in
 * `rows`; a new type gets the prompt 请选择.
 */
const accountingRows = (types: AccountingType[], rows: AccountingRowRecord[]): AccountingRowRecord[] =>
  types.flatMap((type): AccountingRowRecord[] => {
    const own = rows.filter(isOf(type.code))
    if (!own.length) return [{ ...type, accountname: none, accountcolor: prompt, fontstyle: 'normal' }]
    return own.map(({ accountname, accountcolor, fontstyle, accountingCode }) => ({
      ...type,
      accountname,
      accountcolor,
      fontstyle,
      accountingCode,
    }))
  })

const lacksValue = (row: AccountingRowRecord) => row.extattr1 === Requirement.required && !row.accountingCode

type TextStyle = Pick<AccountingRowRecord, 'fontstyle' | 'accountcolor'>

/** Returns the rows of the last form as a proposal for the next one. `style` is the text style of proposed values. */
const proposedRows = (rows: AccountingRowRecord[], style: TextStyle): AccountingRowRecord[] =>
  rows.map((row) => (row.accountname === none ? { ...row, fontstyle: 'normal' } : { ...row, ...style }))

/** Returns the initial props of the widget `account-info`. */
const newBlock = () => ({
  showdepartment: false,
  /** whether the form shows accounting rows; undefined if the company's setting hasn't loaded or doesn't exist */
  showaccountlist: undefined as boolean | undefined,
  feepart: '请选择费用部门',
  feecolor: prompt,
  fontstyle: 'italic',
  accountarr: [] as AccountingRowRecord[],
  /** A higher number makes the widget `account-info` load the accounting types again. */
  attempt: 1,
})

/**
 * Returns the department that bears the cost, and functions to set it. `proposedColour` is the text colour of a
 * proposed department, which the user hasn't chosen in this form.
 */
function useDepartment(
  block: ReturnType<typeof newBlock>,
  proposedColour: string,
  isForExistingOrder: boolean,
) {
  const { api, utils } = useShared()
  const acntDeptId = ref('')

  /**
   * Sets the department. With the `fontstyle` "italic" it is shown as a proposal. Ignores a department without a name:
   * the company has removed such a department since it was stored.
   */
  function setDepartment({ id, name }: Partial<DeptRefRecord>, fontstyle?: 'normal' | 'italic') {
    if (!id || !name) return
    acntDeptId.value = id
    const feecolor = fontstyle === 'italic' ? proposedColour : dark
    assign(block, { feepart: name, feecolor, fontstyle: fontstyle ?? block.fontstyle })
  }

  /** If no department is set, proposes the department of the last form, or else the user's own. */
  async function presetDepartment() {
    const last = isForExistingOrder ? undefined : await utils.read('feepartInfo')
    const preset = last?.id ? last : await utils.read('deptInfo')
    if (preset && !acntDeptId.value) setDepartment(preset, 'italic')
  }
  useWhenStored(
    () => utils.read('deptInfo'),
    () => block.showdepartment && presetDepartment(),
  )
  usePageResult('depttravel', 'components/personal/org-dept', ({ result }) => {
    if (result) setDepartment({ id: result.deptId, name: result.deptName }, 'normal')
  })

  /**
   * If no department is set, proposes the user's own. Requests it from the server, because the home page may have
   * failed to load and store it. Resolves to false if the outcome of this request is unknown, otherwise to true, even
   * if the user has no department.
   */
  async function ensureDepartment(): Promise<boolean> {
    if (acntDeptId.value) return true
    const staff = await optionalData(api.requestSilently('userGet'), null)
    if (!acntDeptId.value) setDepartment({ id: staff?.dept?.deptId, name: staff?.dept?.deptName }, 'italic')
    return staff !== undefined
  }

  return { acntDeptId, setDepartment, presetDepartment, ensureDepartment }
}

/**
 * Returns the accounting information of a form: the rows that the company requires, and the department that bears the
 * cost. Pass `block` to the widget `account-info`, and show the widget if `isShown()` is true.
 *
 * When the form opens, call `load`. Also:
 * - In a new form, call `presetRows`, which proposes the values of the last form. Don't wait for `load` first:
 *   `presetRows` does nothing once the rows have loaded.
 * - In a form with saved values, call `fill(entries)` and `setDepartment({ id, name })`.
 *
 * When the user submits the form:
 * - Wait for `ready()`, and check the rows with `validate()`. `useSubmission` does both if its options `ready` and
 *   `check` return the results. In other forms, `findBlocker()` does both: pass its promise in `waits` (see
 *   `useSubmitBlockers`).
 * - Send `codes()` and `acntDeptId.value`.
 * - Call `remember`, which stores the values as a proposal for the next new form.
 * - If another page shows the values before they are sent, pass it `chosen()`.
 *
 * If the form shows a department, `load` proposes the one of the last form, or else the user's own. `presetDepartment`
 * does so even if the form shows none. Set `isForExistingOrder` if the form changes an existing order: only the user's
 * own department is then proposed.
 */
export function useAccounting(scene: Scene, { isForExistingOrder = false } = {}) {
  const phone = usePhone()
  const { utils } = useShared()

  const block = reactive(newBlock())
  let saved: SavedAccounting[] = []
  /** the accounting types whose values the user has chosen here. Saved values that load later don't replace these. */
  const chosenHere = new Set<string>()
  /** the text style of proposed values, which shows the user that they should check them */
  const presetStyle = {
    fontstyle: 'italic',
    accountcolor: phone.environment.platform === 'iOS' ? tones.proposed : dark,
  }
  const { acntDeptId, setDepartment, presetDepartment, ensureDepartment } = useDepartment(
    block,
    presetStyle.accountcolor,
    isForExistingOrder,
  )
  /** the text style of the values that `fill` sets. By default it changes only the colour of the row's text. */
  let savedStyle: Partial<TextStyle> = { accountcolor: dark }
  let hasTypes = false
  let resolveTypes = () => {}
  const nextTypes = () => new Promise<void>((resolve) => (resolveTypes = resolve))
  let typesLoaded = nextTypes()

  const shownRows = () => (block.showaccountlist ? block.accountarr : [])
  /**
   * Returns the id of the department if the form shows it, otherwise "". A hidden department is sent too, but it isn't
   * displayed, and isn't stored for the next form.
   */
  const shownDept = () => (block.showdepartment ? acntDeptId.value : '')

  /**
   * Loads the company's setting `code`: a list of the kinds of form that show accounting rows (`SceneSetting.values`),
   * or a department (`SceneSetting.department`). Resolves to whether this kind of form is in the list, to null if the
   * server refuses or has no such setting, and to undefined if the outcome is unknown.
   */
  async function isOn(code: SceneSetting, request: Api['request']): Promise<boolean | null | undefined> {
    const settings = await optionalData(request('accountConfig', { code }), null)
    return settings && !!settings[code]?.some((setting) => isOneOf(setting, scene))
  }

  function fillSaved() {
    for (const row of block.accountarr) {
      const own = saved.find(({ accountingType }) => isOf(accountingType)(row))
      if (own && !chosenHere.has(String(row.code)))
        assign(row, savedStyle, { accountname: own.name, accountingCode: own.accountingCode })
    }
  }

  phone.channel('accountarr').listen(({ data }) => {
    // Once this form has its accounting types, later messages on this channel are for another form: ignore them.
    if (hasTypes) return
    hasTypes = !!data
    if (data) {
      block.accountarr = accountingRows(JSON.parse(data) as AccountingType[], block.accountarr)
      fillSaved()
    }
    resolveTypes()
  })
  usePageResult('accountListNoti', 'components/common/account-info-list', ({ type, index, item }) => {
    // `index` is the index of the row for which the picker was opened. If the rows have changed since, and the one at
    // `index` has another type, take the first row of this `type`.
    const row = [block.accountarr[Number(index)], ...block.accountarr].find(isOf(type))
    if (!row) return
    chosenHere.add(type)
    assign(row, {
      accountname: item.name || none,
      accountcolor: item.name ? dark : prompt,
      fontstyle: 'normal',
      accountingCode: item.code,
    })
  })

  const title = '核算信息'
  /**
   * whether the form shows accounting rows; null if the server refuses or has no such setting. While this is undefined,
   * `load` and `ready` request the setting.
   */
  let rows = scene === Scene.loans ? false : (undefined as boolean | null | undefined)
  /** whether the form shows a department; null if there is no such setting, undefined until it has loaded */
  let department: boolean | null | undefined
  const config = useOptionalData(title, async (request) => {
    ;[rows, department] = await Promise.all([
      rows === undefined ? isOn(SceneSetting.values, request) : rows,
      department === undefined ? isOn(SceneSetting.department, request) : department,
    ])
    if (department) await presetDepartment()
    assign(block, { showaccountlist: rows ?? undefined, showdepartment: !!department })
    return rows !== undefined && department !== undefined
  })

  /**
   * Waits for the accounting rows and the department, and loads them again if that has failed. If some are still
   * missing, resolves to `{ missing }` with their names, otherwise to undefined.
   */
  async function ready(): Promise<SubmitBlocker | undefined> {
    const blocker = await config.ready()
    if (block.showaccountlist) await typesLoaded
    if (block.showaccountlist && !hasTypes) {
      typesLoaded = nextTypes()
      block.attempt++
      await typesLoaded
    }
    // A form with saved values can be sent even if the rows haven't loaded: `codes` then returns the saved values.
    const hasRows = saved.length > 0 || (!blocker && (!block.showaccountlist || hasTypes))
    const hasDepartment = !block.showdepartment || (await ensureDepartment())
    const missing = [hasRows ? '' : title, hasDepartment ? '' : '费用部门'].filter(Boolean)
    return missing.length ? { missing } : undefined
  }

  /** Returns the validation error if a required row has no value, otherwise undefined. */
  function validate(): string | undefined {
    return shownRows().some(lacksValue) ? '请选择核算信息' : undefined
  }

  /**
   * Returns the accounting codes for the request: one for each visible row, "" for a row without a value. If the rows
   * haven't been loaded, returns the codes of the saved record. Returns `[]` if the form shows no rows.
   */
  function codes(): string[] {
    if (shownRows().length) return shownRows().map((row) => row.accountingCode ?? '')
    return block.showaccountlist === false ? [] : saved.map((entry) => entry.accountingCode)
  }

  return {
    block,
    acntDeptId,
    /** Returns whether the form shows the widget `account-info` at all. */
    isShown: () => !!block.showdepartment || !!block.showaccountlist,
    /** Loads the settings that say whether the form has accounting rows and a department. Loans never have rows. */
    load: config.load,
    ready,
    /**
     * Does the work of `ready` and `validate` for forms without `useSubmission`. Resolves to the reason why the form
     * can't be submitted: data is missing, a required row has no value, or the accounting information has changed while
     * it loaded. Resolves to undefined if there is none. With `allowMissing`, required rows can be empty. `act` is the
     * word on the form's button.
     */
    async findBlocker({ allowMissing = false, act = '提交' as SubmitWord } = {}): Promise<
      SubmitBlocker | undefined
    > {
      const values = () => JSON.stringify([codes(), acntDeptId.value])
      const atTap = values()
      const blocker = await ready()
      return (
        (allowMissing ? undefined : validate()) ?? (values() === atTap ? blocker : `请核对核算信息后${act}`)
      )
    },
    setDepartment,
    presetDepartment,
    /**
     * Proposes the accounting values of the last form. Call it when a new form opens: it does nothing once the rows
     * have loaded.
     */
    async presetRows(): Promise<void> {
      const last = await utils.read('accountArrList')
      if (last && !hasTypes) block.accountarr = proposedRows(last, presetStyle)
    },
    /**
     * Fills in the accounting values of a saved record, also in rows that load later. With `arePresets` the values are
     * only a proposal, which the user should check.
     */
    fill(entries: SavedAccounting[], arePresets = false): void {
      saved = entries
      if (arePresets) savedStyle = presetStyle
      fillSaved()
    },
    validate,
    codes,
    /**
     * Returns the rows that have a value, and the department's name, for a page that shows them before the form is
     * sent. The name is "" if the form doesn't show the department.
     */
    chosen: () => ({
      accountArr: shownRows().filter((row) => row.accountingCode),
      acntDeptName: shownDept() && block.feepart,
    }),
    /**
     * Stores the accounting rows and the department as a proposal for the next new form. Call it when the form is
     * submitted. If the form doesn't show one of them, the stored proposal for it stays.
     */
    remember(): void {
      if (shownRows().length) void utils.write('accountArrList', shownRows())
      if (shownDept()) void utils.write('feepartInfo', { id: shownDept(), name: block.feepart })
    },
  }
}
