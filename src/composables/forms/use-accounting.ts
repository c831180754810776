// The accounting information of a form: which rows the company wants, what was chosen for them,
// and the department that bears the cost. `account-info` draws it.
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
import { useOptionalData, type SubmitBlocker } from './use-optional-data'
import { usePageResult } from './use-page-result'

/** A value that a saved record already holds for one type. */
interface SavedAccounting {
  accountingType: string
  accountingCode: string
  name: string
}

/** The rows of a form as `account-info-detail` shows them. */
export const accountingView = (rows: AccountingRowRecord[] = []): AccountingViewRecord[] =>
  rows.map(({ name, accountname = '' }) => ({ typeName: name, accountingName: accountname }))

const { plain: dark, faint: prompt } = tones
const none = '请选择'

type Typed = Pick<AccountingRowRecord, 'code'>
const isOf = (type: unknown) => (row: Typed | undefined) => !!row && String(row.code) === String(type)

/** The company's types as they are now. Of the rows that a form has for them only value and look stay. */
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

/** The rows of the last form as a proposal for the next one. */
const proposedRows = (rows: AccountingRowRecord[], look: TextStyle): AccountingRowRecord[] =>
  rows.map((row) => (row.accountname === none ? { ...row, fontstyle: 'normal' } : { ...row, ...look }))

/** What `account-info` is given. */
const newBlock = () => ({
  showdepartment: false,
  /** undefined where the company hasn't told whether it wants them */
  showaccountlist: undefined as boolean | undefined,
  feepart: '请选择费用部门',
  feecolor: prompt,
  fontstyle: 'italic',
  accountarr: [] as AccountingRowRecord[],
  /** another one has the block ask for the types again */
  attempt: 1,
})

/** The department that bears the cost. `proposed` is the colour of one that nobody has chosen for this form. */
function useDepartment(block: ReturnType<typeof newBlock>, proposed: string, isForOrder: boolean) {
  const { utils } = useShared()
  const acntDeptId = ref('')

  /**
   * `fontstyle` "italic" proposes a department that nobody has chosen for this form. One without a name has gone from the
   * company since it was stored.
   */
  function setDepartment({ id, name }: Partial<DeptRefRecord>, fontstyle?: 'normal' | 'italic') {
    if (!id || !name) return
    acntDeptId.value = id
    const feecolor = fontstyle === 'italic' ? proposed : dark
    assign(block, { feepart: name, feecolor, fontstyle: fontstyle ?? block.fontstyle })
  }

  /** Takes the department of the last form, else the user's own, unless one is set already. */
  async function presetDepartment() {
    const last = isForOrder ? undefined : await utils.read('feepartInfo')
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

  return { acntDeptId, setDepartment, presetDepartment }
}

/** `isForOrder`: the costs belong to an order, so the department of the last form isn't proposed. */
export function useAccounting(scene: Scene, { isForOrder = false } = {}) {
  const phone = usePhone()
  const { utils } = useShared()

  const block = reactive(newBlock())
  let saved: SavedAccounting[] = []
  /** the types for which the user has chosen here: nothing that comes later replaces that */
  const chosenHere = new Set<string>()
  /** Values that nobody has chosen for this form stand out, so that its user looks at them. */
  const presetStyle = {
    fontstyle: 'italic',
    accountcolor: phone.environment.platform === 'iOS' ? tones.proposed : dark,
  }
  const { acntDeptId, setDepartment, presetDepartment } = useDepartment(
    block,
    presetStyle.accountcolor,
    isForOrder,
  )
  /** A saved value keeps the style of the row that it is laid over. */
  let savedStyle: Partial<TextStyle> = { accountcolor: dark }
  let hasTypes = false
  let resolveTypes = () => {}
  const nextTypes = () => new Promise<void>((resolve) => (resolveTypes = resolve))
  let typesLoaded = nextTypes()

  const shownRows = () => (block.showaccountlist ? block.accountarr : [])
  /** Without its row a stored department goes along unseen. */
  const shownDept = () => (block.showdepartment ? acntDeptId.value : '')

  /** Null where the company has set nothing, or won't tell; undefined while nobody knows. */
  async function isOn(code: SceneSetting, ask: Api['request']): Promise<boolean | null | undefined> {
    const settings = await optionalData(ask('accountConfig', { code }), null)
    return settings && !!settings[code]?.some((asked) => isOneOf(asked, scene))
  }

  function fillSaved() {
    for (const row of block.accountarr) {
      const own = saved.find(({ accountingType }) => isOf(accountingType)(row))
      if (own && !chosenHere.has(String(row.code)))
        assign(row, savedStyle, { accountname: own.name, accountingCode: own.accountingCode })
    }
  }

  phone.channel('accountarr').listen(({ data }) => {
    // The block of this form answers once; what comes later is for another form.
    if (hasTypes) return
    hasTypes = !!data
    if (data) {
      block.accountarr = accountingRows(JSON.parse(data) as AccountingType[], block.accountarr)
      fillSaved()
    }
    resolveTypes()
  })
  usePageResult('accountListNoti', 'components/common/account-info-list', ({ type, index, item }) => {
    // The rows may have moved since the picker was opened.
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
  /** What the company wants to see in this form. Only what it hasn't told is asked for again. */
  let rows = scene === Scene.loans ? false : (undefined as boolean | null | undefined)
  let department: boolean | null | undefined
  const config = useOptionalData(title, async (ask) => {
    ;[rows, department] = await Promise.all([
      rows === undefined ? isOn(SceneSetting.values, ask) : rows,
      department === undefined ? isOn(SceneSetting.department, ask) : department,
    ])
    if (department) await presetDepartment()
    assign(block, { showaccountlist: rows ?? undefined, showdepartment: !!department })
    return rows !== undefined && department !== undefined
  })

  /** Until then nobody knows what the form must hold. */
  async function ready(): Promise<SubmitBlocker | undefined> {
    const hold = await config.ready()
    if (block.showaccountlist) await typesLoaded
    if (block.showaccountlist && !hasTypes) {
      typesLoaded = nextTypes()
      block.attempt++
      await typesLoaded
    }
    // A saved record goes out with the values that it has.
    if (saved.length) return undefined
    return block.showaccountlist && !hasTypes ? { missing: title } : hold
  }

  /** What is said when a row that needs a value has none. */
  function missing(): string | undefined {
    return shownRows().some(lacksValue) ? '请选择核算信息' : undefined
  }

  /** One code for each row that is shown. A saved record keeps its own codes where its rows can't be had. */
  function codes(): string[] {
    if (shownRows().length) return shownRows().map((row) => row.accountingCode ?? '')
    return block.showaccountlist === false ? [] : saved.map((entry) => entry.accountingCode)
  }

  return {
    block,
    acntDeptId,
    /** Whether the form shows the block at all. */
    isShown: () => !!block.showdepartment || !!block.showaccountlist,
    /** Loans never have rows. */
    load: config.load,
    ready,
    /**
     * The same for a form that goes on by itself: it stays, too, where a row still needs a value, unless it `allowMissing`
     * one, and where something has come since the tap that its user hasn't read.
     */
    async findBlocker({ allowMissing = false } = {}): Promise<SubmitBlocker | undefined> {
      const booked = () => JSON.stringify([codes(), acntDeptId.value])
      const read = booked()
      const hold = await ready()
      return (allowMissing ? undefined : missing()) ?? (booked() === read ? hold : '请核对核算信息后提交')
    },
    setDepartment,
    presetDepartment,
    /** A new form starts with the values of the last one. */
    async presetRows(): Promise<void> {
      const last = await utils.read('accountArrList')
      if (last && !hasTypes) block.accountarr = proposedRows(last, presetStyle)
    },
    /**
     * A saved record brings its own values; they are laid over the rows as soon as both are there. `arePresets`: they
     * are no more than a proposal.
     */
    fill(entries: SavedAccounting[], arePresets = false): void {
      saved = entries
      if (arePresets) savedStyle = presetStyle
      fillSaved()
    },
    missing,
    codes,
    /** What was chosen, for the page on which the form is read once more. */
    chosen: () => ({
      accountArr: shownRows().filter((row) => row.accountingCode),
      acntDeptName: shownDept() && block.feepart,
    }),
    /** Keeps for the next new form what was chosen here; what this form doesn't ask stays as it was. */
    remember(): void {
      if (shownRows().length) void utils.write('accountArrList', shownRows())
      if (shownDept()) void utils.write('feepartInfo', { id: shownDept(), name: block.feepart })
    },
  }
}
