// The accounting information of a form: which rows the company wants, what was chosen for them,
// and the department that bears the cost. `account-info` draws it.
import { reactive, ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type AccountingRowRecord, type AccountingViewRecord, type DeptRefRecord } from '@/shared'
import { Need, Scene, SceneSetting } from '@/shared/codes/accounting'
import { tones } from '@/shared/tones'
import { useAnswer } from './use-answer'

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

export function useAccounting(scene: Scene) {
  const phone = usePhone()
  const { api, utils } = useShared()

  /** What `account-info` is given. */
  const block = reactive({
    showdepartment: false,
    /** undefined while the company's setting isn't known */
    showaccountlist: undefined as boolean | undefined,
    feepart: '请选择费用部门',
    feecolor: prompt,
    fontstyle: 'italic',
    accountarr: [] as AccountingRowRecord[],
    /** another one has the block build its rows again */
    attempt: 1,
  })
  const acntDeptId = ref('')
  let saved: SavedAccounting[] = []
  /** Values that nobody has chosen for this form yet are to be looked through. */
  const presetLook = {
    fontstyle: 'italic',
    accountcolor: phone.environment.platform === 'iOS' ? tones.proposed : dark,
  }
  let savedLook = { fontstyle: 'normal', accountcolor: dark }
  let isBuilt = false
  let hasTypes = false
  let build = () => {}
  const nextRows = () => new Promise<void>((resolve) => (build = resolve))
  let built = nextRows()
  let asked: Promise<void> | undefined
  let isKnown = false

  const shownRows = () => (block.showaccountlist ? block.accountarr : [])

  async function isOn(code: SceneSetting): Promise<boolean | undefined> {
    const { data } = await api.ask('accountConfig', { code })
    return data && !!data[code]?.some((asked) => String(asked) === scene)
  }

  function setDepartment({ id, name }: DeptRefRecord, fontstyle = block.fontstyle) {
    acntDeptId.value = id
    Object.assign(block, { feepart: name, feecolor: dark, fontstyle })
  }

  /** Takes the department of the last form, else the user's own, unless one is set already. */
  async function presetDepartment() {
    const last = await utils.read('feepartInfo')
    const preset = last?.id ? last : await utils.read('deptInfo')
    if (preset?.id && !acntDeptId.value) setDepartment(preset)
  }

  function fillSaved() {
    for (const row of block.accountarr) {
      const own = saved.find((entry) => String(entry.accountingType) === String(row.code))
      if (own) Object.assign(row, savedLook, { accountname: own.name, accountingCode: own.accountingCode })
    }
  }

  phone.channel('accountarr').listen(({ data }) => {
    // The block of this form answers once; what comes later is for another form.
    if (isBuilt) return
    isBuilt = true
    hasTypes = !!data
    build()
    if (!data) return
    block.accountarr = JSON.parse(data) as AccountingRowRecord[]
    fillSaved()
  })
  useAnswer('accountListNoti', 'components/common/account-info-list', ({ index, item }) => {
    const row = block.accountarr[Number(index)]
    if (!row) return
    Object.assign(row, {
      accountname: item.name || none,
      accountcolor: item.name ? dark : prompt,
      fontstyle: 'normal',
      accountingCode: item.code,
    })
  })
  useAnswer('depttravel', 'components/personal/org-dept', ({ result }) => {
    if (result) setDepartment({ id: result.deptId, name: result.deptName }, 'normal')
  })

  async function load(): Promise<void> {
    const [rows, department] = await Promise.all([
      scene !== Scene.loans && isOn(SceneSetting.values),
      isOn(SceneSetting.department),
    ])
    isKnown = rows !== undefined && department !== undefined
    if (department) await presetDepartment()
    Object.assign(block, { showaccountlist: rows, showdepartment: !!department })
  }

  return {
    block,
    acntDeptId,
    /** Whether the form shows the block at all. */
    isShown: () => block.showdepartment || !!block.showaccountlist,
    /** Reads what the company wants to see in this form. Loans never have rows. */
    load: () => (asked ??= load()),
    /**
     * Until then nobody knows what the form must hold: a submission waits for it, and doesn't go out with what this
     * answers. What couldn't be had is asked for again each time.
     */
    async ready(): Promise<string | undefined> {
      await (asked ??= load())
      if (!isKnown) await (asked = load())
      if (block.showaccountlist) await built
      if (block.showaccountlist && !hasTypes) {
        isBuilt = false
        built = nextRows()
        block.attempt++
        await built
      }
      const isReady = isKnown && (hasTypes || !block.showaccountlist)
      // A saved record goes out with the values that it has.
      return isReady || saved.length ? undefined : '未能获取核算信息，请稍后重试'
    },
    presetDepartment,
    setDepartment,
    /** A new form starts with the values of the last one. */
    async presetRows(): Promise<void> {
      const last = await utils.read('accountArrList')
      if (!last || isBuilt) return
      block.accountarr = last.map((row) =>
        row.accountname === none ? { ...row, fontstyle: 'normal' } : { ...row, ...presetLook },
      )
    },
    /**
     * A saved record brings its own values; they are laid over the rows as soon as both are there. `arePresets`: they
     * are no more than a proposal.
     */
    fill(entries: SavedAccounting[], arePresets = false): void {
      saved = entries
      if (arePresets) savedLook = presetLook
      fillSaved()
    },
    /** What is said when a row that needs a value has none. */
    missing(): string | undefined {
      const isEmpty = (row: AccountingRowRecord) =>
        String(row.extattr1) === Need.required && !row.accountingCode
      return shownRows().some(isEmpty) ? '请选择核算信息' : undefined
    },
    /** One code for each row that is shown. A saved record keeps its own codes where its rows can't be had. */
    codes(): string[] {
      if (shownRows().length) return shownRows().map((row) => row.accountingCode ?? '')
      return block.showaccountlist === false ? [] : saved.map((entry) => entry.accountingCode)
    },
    /** What was chosen, for the page on which the form is read once more. */
    chosen: () => ({
      accountArr: shownRows().filter((row) => row.accountingCode),
      acntDeptName: acntDeptId.value && block.feepart,
    }),
    /** Keeps for the next new form what was chosen here; what this form doesn't ask stays as it was. */
    remember(): void {
      if (shownRows().length) void utils.write('accountArrList', shownRows())
      if (acntDeptId.value) void utils.write('feepartInfo', { id: acntDeptId.value, name: block.feepart })
    },
  }
}
