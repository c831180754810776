import { usePhone } from '@/phone'
import { useHolds, type Hold } from '@/composables/forms/use-help'
import { useGiven, useShared, type ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { SentWith } from '@/shared/operations'
import { rowsOf } from '@/shared/outcomes'
import { applications, requests } from './applications'
import { once } from './once'
import { useBusy } from './use-busy'
import { useNumberedForm } from './use-numbered-form'

const kinds = { ...applications, ...requests }
type Kinds = typeof kinds

interface Submission<Kind extends keyof Kinds> {
  /** the first thing that is missing or wrong, in the words of the form */
  check: () => string | undefined
  /** what the form waits for before it goes out */
  ready?: () => Promise<Hold | undefined>[]
  /** what is sent, without the number */
  form: () => Omit<SentWith<Kinds[Kind]['add']>, Kinds[Kind]['number']>
  /**
   * The form as its user sees it, where `form` holds more than that. If it changes after his tap, he is asked to look at
   * it first.
   */
  shown?: () => object
  /** runs when all is in order, before the form goes out */
  going?: () => void
  /** runs when the server has the form, before its page closes */
  sent?: () => void
}

/**
 * Submits an application, one at a time: its checks, its number, the lists that hear of it, and the page that comes
 * after it. Where something has arrived in the form after the tap, its user sees it first, and taps again.
 */
export function useSubmission<Kind extends keyof Kinds>(kind: Kind, given: Submission<Kind>) {
  const { check, ready, form, shown = form, going, sent } = given
  const row = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const { type } = useGiven(applications.loan.form, applications.claim.form, applications.trip.form)
  const busy = useBusy()
  const held = useHolds()
  const { submit } = useNumberedForm(kind, {
    msg: '正在提交中，请稍候',
    onEarlier: (no) => leave(no, true),
  })
  const lists = 'lists' in row ? phone.channel(row.lists) : undefined
  const add = api.send as (name: string, record: object) => Promise<ResponseRecord>

  /** the rejected application that is submitted anew */
  const originOf = (record: object) => ('origApplyNo' in record ? String(record.origApplyNo) : '')

  /** The application that has replaced this rejected one already, from another window. */
  async function successorOf(rejected: string): Promise<string | undefined> {
    if (!rejected || !('read' in row)) return undefined
    for (const no of (await rowsOf(row.own(api, 1, 10))) ?? [])
      if ((await row.read(api, no))?.lastApply === rejected) return no
    return undefined
  }

  function leave(no: string, isEarlier = false) {
    const record = form()
    sent?.()
    if (!('lists' in row)) {
      if (row.said) utils.toast(row.said)
      return utils.pop()
    }
    const replaced = originOf(record)
    if (replaced) lists?.post({ result: row.news, no: replaced })
    if (isEarlier) {
      utils.pop()
      return utils.open(row.detail, { no })
    }
    // An iPhone keeps the form beneath the result page, which closes both.
    if (phone.environment.platform !== 'iOS') utils.pop()
    utils.open('components/expense/done', { from: row.code, no, type })
  }

  /** What is missing in any case is said at once. */
  const refusal = async (atTap: string): Promise<string | undefined> =>
    check() ?? held({ waits: ready?.() ?? [], read: shown, atTap, check })

  /** What the server has taken. Its user may come back to the form: the same doesn't go out again. */
  let standing: { no: string; text: string } | undefined

  return once(async () => {
    const atTap = shown()
    let record = form()
    const text = JSON.stringify(atTap)
    if (standing?.text === text) return leave(standing.no)
    const wasWhole = !check()
    let successor: string | undefined
    const no = await submit({
      shown: atTap,
      async check() {
        const reason = await refusal(text)
        record = form()
        if (reason === undefined) return { retCode: answered.yes }
        // Records that have gone from the form since the tap may have been claimed from another window, where the same
        // rejected application was submitted anew.
        if (wasWhole && check()) successor = await successorOf(originOf(record))
        if (!successor) utils.toast(reason)
        return undefined
      },
      send(no) {
        going?.()
        return add(row.add, { [row.number]: no, ...record })
      },
      async refused() {
        successor = await busy(successorOf(originOf(record)), '请稍候')
      },
    })
    if (no) {
      standing = { no, text }
      return leave(no)
    }
    if (!successor) return
    utils.toast('该申请已重新提交')
    leave(successor, true)
  })
}
