// The accounting information of a form, which the widget `account-info` shows.
import { reactive, ref } from 'vue'
import { usePhone } from '@/phone'
import { assign } from '#domain/assign'
import { Requirement, Scene, SceneSetting } from '#domain/codes/accounting'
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

const proposedRows = (rows: AccountingRowRecord[], style: TextStyle): AccountingRowRecord[] =>
  rows.map((row) => (row.accountname === none ? { ...row, fontstyle: 'normal' } : { ...row, ...style }))

const newAccountInfoProps = () => ({
  showdepartment: false,
  /** whether the form shows the accounting rows; undefined if the company's setting hasn't loaded or doesn't exist */
  showaccountlist: undefined as boolean | undefined,
  feepart: '请选择费用部门',
  feecolor: prompt,
  fontstyle: 'italic',
  accountarr: [] as AccountingRowRecord[],
  /** Increase this number to make the widget `account-info` load the accounting types again. */
  attempt: 1,
})

/** A setting of the company: null if the server doesn't have the setting, undefined until it has loaded. */
type Setting = boolean | null | undefined

function useDepartment(
  block: ReturnType<typeof newAccountInfoProps>,
  proposedColour: string,
  isForExistingOrder: boolean,
) {
  const { api, utils } = useShared()
  const acntDeptId = ref('')

  function setDepartment({ id, name }: Partial<DeptRefRecord>, fontstyle?: 'normal' | 'italic') {
    // The server sends no name if the company has removed the department.
    if (!id || !name) return
    acntDeptId.value = id
    const feecolor = fontstyle === 'italic' ? proposedColour : dark
    assign(block, { feepart: name, feecolor, fontstyle: fontstyle ?? block.fontstyle })
  }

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
   * If no department is set, requests the user's department from the server and proposes it. Resolves to false if the
   * outcome of the request is unknown.
   */
  async function ensureDepartment(): Promise<boolean> {
    if (acntDeptId.value) return true
    const staff = await optionalData(api.requestSilently('userGet'), null)
    if (!acntDeptId.value) setDepartment({ id: staff?.dept?.deptId, name: staff?.dept?.deptName }, 'italic')
    return staff !== undefined
  }

  return { acntDeptId, setDepartment, presetDepartment, ensureDepartment }
}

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
 * The form has to contain `<AccountInfo v-if="accounting.isShown()" v-bind="accounting.block" />`. This widget loads
 * the rows, and `ready` waits for them: without the widget, a form that should show rows is never submitted.
 */
export function useAccounting(scene: Scene, { isForExistingOrder = false }: AccountingOptions = {}) {
  const phone = usePhone()
  const { utils } = useShared()

  const block = reactive(newAccountInfoProps())
  let saved: SavedAccounting[] = []
  /** the accounting types whose values the user has chosen in this form: `fill` doesn't replace these values */
  const chosenHere = new Set<string>()
  /** the text style of proposed values: italics tell the user to check a value */
  const presetStyle = {
    fontstyle: 'italic',
    accountcolor: phone.environment.platform === 'iOS' ? tones.proposed : dark,
  }
  const { acntDeptId, setDepartment, presetDepartment, ensureDepartment } = useDepartment(
    block,
    presetStyle.accountcolor,
    isForExistingOrder,
  )
  /** the text style of saved values: `presetStyle` if they are only a proposal */
  let savedStyle: Partial<TextStyle> = { accountcolor: dark }
  let hasTypes = false
  let resolveTypes = () => {}
  const nextTypes = () => new Promise<void>((resolve) => (resolveTypes = resolve))
  let typesLoaded = nextTypes()

  const shownRows = () => (block.showaccountlist ? block.accountarr : [])
  const shownDept = () => (block.showdepartment ? acntDeptId.value : '')

  /** Loads the company's setting `code`, a list of forms. Resolves to true if the list contains this kind of form. */
  async function loadSetting(code: SceneSetting, request: Api['request']): Promise<Setting> {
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
    // Other open forms use this channel too: ignore their messages once this form has its types.
    if (hasTypes) return
    hasTypes = !!data
    if (data) {
      block.accountarr = accountingRows(JSON.parse(data) as AccountingType[], block.accountarr)
      fillSaved()
    }
    resolveTypes()
  })
  usePageResult('accountListNoti', 'components/common/account-info-list', ({ type, index, item }) => {
    // Use the row at `index`. If the rows have changed while the picker was open, use the first row of this `type`.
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
  let showsRows = scene === Scene.loans ? false : (undefined as Setting)
  let showsDepartment: Setting
  const config = useOptionalData(title, async (request) => {
    ;[showsRows, showsDepartment] = await Promise.all([
      showsRows === undefined ? loadSetting(SceneSetting.values, request) : showsRows,
      showsDepartment === undefined ? loadSetting(SceneSetting.department, request) : showsDepartment,
    ])
    if (showsDepartment) await presetDepartment()
    assign(block, { showaccountlist: showsRows ?? undefined, showdepartment: !!showsDepartment })
    return showsRows !== undefined && showsDepartment !== undefined
  })

  async function ready(): Promise<SubmitBlocker | undefined> {
    const blocker = await config.ready()
    if (block.showaccountlist) await typesLoaded
    if (block.showaccountlist && !hasTypes) {
      typesLoaded = nextTypes()
      block.attempt++
      await typesLoaded
    }
    // A form with saved values can be submitted without the rows: `codes` then returns the saved values.
    const hasRows = saved.length > 0 || (!blocker && (!block.showaccountlist || hasTypes))
    const hasDepartment = !block.showdepartment || (await ensureDepartment())
    const missing = [hasRows ? '' : title, hasDepartment ? '' : '费用部门'].filter(Boolean)
    return missing.length ? { missing } : undefined
  }

  function validate(): string | undefined {
    return shownRows().some(lacksValue) ? '请选择核算信息' : undefined
  }

  function codes(): string[] {
    if (shownRows().length) return shownRows().map((row) => row.accountingCode ?? '')
    return block.showaccountlist === false ? [] : saved.map((entry) => entry.accountingCode)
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
    /** Proposes the accounting values of the form that was submitted last. Does nothing once the rows have loaded. */
    async presetRows(): Promise<void> {
      const last = await utils.read('accountArrList')
      if (last && !hasTypes) block.accountarr = proposedRows(last, presetStyle)
    },
    /**
     * Fills in the accounting values of a saved record, also in rows that load later. Set `arePresets` if the values
     * are only a proposal, which the user should check.
     */
    fill(entries: SavedAccounting[], arePresets = false): void {
      saved = entries
      if (arePresets) savedStyle = presetStyle
      fillSaved()
    },
    /** For the option `validate` of `useSubmission`: returns an error if a required row has no value. */
    validate,
    /**
     * Returns the accounting codes for the request, one for each row that the form shows: "" for a row without a value.
     * If there are no rows, returns the codes that were passed to `fill`, or `[]` if this kind of form never has rows.
     */
    codes,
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
