import { usePhone } from '@/phone'
import { useGiven, useShared, type ResponseRecord } from '@/shared'
import type { SentWith } from '@/shared/operations'
import { applications, requests } from './applications'
import { once } from './once'
import { useBusy } from './use-busy'
import { useNumberedForm, type Arrived } from './use-numbered-form'

const submitting = '正在提交中，请稍候'

const kinds = { ...applications, ...requests }
type Kinds = typeof kinds

interface Submission<Kind extends keyof Kinds> {
  /** the first thing that is missing or wrong, in the words of the form */
  check: () => string | undefined
  /** what the form must know before it goes out; each answers what is said when it can't be had */
  ready?: () => Promise<string | undefined>[]
  /** what is sent, without the number */
  form: () => Omit<SentWith<Kinds[Kind]['add']>, Kinds[Kind]['number']>
  /** runs when the server has the form, before its page closes */
  sent?: () => void
}

/**
 * Submits an application, one at a time: its checks, its number, the lists that hear of it, and the page that comes
 * after it.
 */
export function useSubmission<Kind extends keyof Kinds>(kind: Kind, given: Submission<Kind>) {
  const { check, ready, form, sent } = given
  const row = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const { type } = useGiven(applications.loan.form, applications.claim.form, applications.trip.form)
  const busy = useBusy()
  const { submit } = useNumberedForm({
    isThere: (no) => row.isThere(api, no),
    msg: submitting,
    unsure: row.unsure,
  })
  const lists = 'lists' in row ? phone.channel(row.lists) : undefined
  const add = api.send as (name: string, record: object) => Promise<ResponseRecord>

  function leave({ no, isEarlier }: Arrived, replaced: string) {
    if (!('lists' in row)) {
      if (row.said) utils.toast(row.said)
      return utils.pop()
    }
    if (replaced) lists?.post({ result: row.news, no: replaced })
    if (isEarlier) {
      utils.pop()
      return utils.open(row.detail, { no })
    }
    // An iPhone keeps the form beneath the result page, which closes both.
    if (phone.environment.platform !== 'iOS') utils.pop()
    utils.open('components/expense/done', { from: row.code, no, type })
  }

  return once(async () => {
    // What is missing in any case is said at once.
    const refusal =
      check() ?? (ready && (await busy(Promise.all(ready()), submitting)).find(Boolean)) ?? check()
    if (refusal) return utils.toast(refusal)

    const record = form()
    const arrived = await submit(record, (no) => add(row.add, { [row.number]: no, ...record }))
    if (!arrived) return
    sent?.()
    leave(arrived, 'origApplyNo' in record ? String(record.origApplyNo) : '')
  })
}
