import { usePhone } from '@/phone'
import { useSubmitBlockers, type SubmitBlocker } from '@/composables/forms/use-optional-data'
import { usePageParams, useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import type { SentWith } from '@/shared/operations'
import { rowsOf } from '@/shared/outcomes'
import { applications, otherApplications } from './applications'
import { ignoreWhileRunning } from './ignore-while-running'
import { useBusy } from './use-busy'
import { useNumberedForm } from './use-numbered-form'

const kinds = { ...applications, ...otherApplications }
type Kinds = typeof kinds

interface Submission<Kind extends keyof Kinds> {
  /** the first thing that is missing or wrong, in the words of the form */
  check: () => string | undefined
  /** what the form waits for before it goes out */
  ready?: () => Promise<SubmitBlocker | undefined>[]
  /** what is sent, without the number */
  form: () => Omit<SentWith<Kinds[Kind]['add']>, Kinds[Kind]['number']>
  /**
   * The form as its user sees it, where `form` holds more than that. If it changes after his tap, he is asked to look at
   * it first.
   */
  visibleForm?: () => object
  /** runs when all is in order, before the form goes out */
  beforeSend?: () => void
  /** runs when the server has the form, before its page closes */
  afterSent?: () => void
}

/**
 * Submits an application, one at a time: its checks, its number, the lists that hear of it, and the page that comes
 * after it. Where something has arrived in the form after the tap, its user sees it first, and taps again.
 */
export function useSubmission<Kind extends keyof Kinds>(kind: Kind, options: Submission<Kind>) {
  const { check, ready, form, visibleForm = form, beforeSend, afterSent } = options
  const row = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const { type } = usePageParams(applications.loan.form, applications.claim.form, applications.trip.form)
  const busy = useBusy()
  const findBlocker = useSubmitBlockers()
  const { submit } = useNumberedForm(kind, {
    msg: '正在提交中，请稍候',
    onEarlier: (no) => leave(no, true),
  })
  const lists = 'lists' in row ? phone.channel(row.lists) : undefined
  const add = api.requestSilently as (name: string, record: object) => Promise<ResponseRecord>

  /** the rejected application that is submitted anew */
  const originOf = (record: object) => ('origApplyNo' in record ? String(record.origApplyNo) : '')

  /** The application that has replaced this rejected one already, from another window. */
  async function successorOf(rejected: string): Promise<string | undefined> {
    if (!rejected || !('read' in row)) return undefined
    for (const no of (await rowsOf(row.listNumbers(api, 1, 10))) ?? [])
      if ((await row.read(api, no))?.lastApply === rejected) return no
    return undefined
  }

  function leave(no: string, isEarlier = false) {
    const record = form()
    afterSent?.()
    if (!('lists' in row)) {
      if (row.successText) utils.toast(row.successText)
      return utils.pop()
    }
    const replaced = originOf(record)
    if (replaced) lists?.post({ result: row.message, no: replaced })
    if (isEarlier) {
      utils.pop()
      return utils.open(row.detail, { no })
    }
    // An iPhone keeps the form beneath the result page, which closes both.
    if (phone.environment.platform !== 'iOS') utils.pop()
    utils.open('components/expense/done', { from: row.code, no, type })
  }

  /** What is missing in any case is said at once. */
  const findError = async (atTap: string): Promise<string | undefined> =>
    check() ?? findBlocker({ waits: ready?.() ?? [], read: visibleForm, atTap, check })

  /** What the server has taken. Its user may come back to the form: the same doesn't go out again. */
  let submitted: { no: string; text: string } | undefined

  return ignoreWhileRunning(async () => {
    const atTap = visibleForm()
    let record = form()
    const text = JSON.stringify(atTap)
    if (submitted?.text === text) return leave(submitted.no)
    const wasWhole = !check()
    let successor: string | undefined
    const no = await submit({
      visibleForm: atTap,
      async check() {
        const reason = await findError(text)
        record = form()
        if (reason === undefined) return { retCode: RetCode.ok }
        // Records that have gone from the form since the tap may have been claimed from another window, where the same
        // rejected application was submitted anew.
        if (wasWhole && check()) successor = await successorOf(originOf(record))
        if (!successor) utils.toast(reason)
        return undefined
      },
      send(no) {
        beforeSend?.()
        return add(row.add, { [row.number]: no, ...record })
      },
      async refused() {
        successor = await busy(successorOf(originOf(record)), '请稍候')
      },
    })
    if (no) {
      submitted = { no, text }
      return leave(no)
    }
    if (!successor) return
    utils.toast('该申请已重新提交')
    leave(successor, true)
  })
}
