import { usePhone } from '@/phone'
import type { RequestOf } from '#domain/operations'
import type { ResponseRecord } from '#domain/records/response'
import { useBusy } from '@/composables/screen/use-busy'
import { usePageParams, useShared } from '@/shared'
import { applications, otherApplications } from './applications'
import { readForm } from './form-at-tap'
import type { SubmitBlocker } from './submit-blockers'
import { useNumberedForm } from './use-numbered-form'

const kinds = { ...applications, ...otherApplications }
type Kinds = typeof kinds

interface SubmissionOptions<Kind extends keyof Kinds> {
  /** Returns the validation error for the user, or undefined if the form is valid. */
  validate: () => string | undefined
  /** See `submit` of `useNumberedForm`. */
  ready?: () => Promise<SubmitBlocker | undefined>[]
  /** See `submit` of `useNumberedForm`. Also runs after a refusal, so that the form shows the current data. */
  terms?: (isRetry: boolean) => Promise<SubmitBlocker | undefined>
  /** Returns the request that submits the form, without the application's number. */
  form: () => Omit<RequestOf<Kinds[Kind]['add']>, Kinds[Kind]['number']>
  /**
   * Returns everything that the user confirms, by default the result of `form`: see `readForm`. If the request has only
   * the ids of rows, such as the records of a claim, add what the form shows of these rows. Leave out what the form
   * doesn't show.
   */
  visibleForm?: () => object
  /** Runs just before the request is sent. Don't change the form here. */
  beforeSend?: () => void
  /** Runs once the server has the form, before the form closes. */
  afterSent?: () => void
}

/**
 * Returns a function that submits an application's form when the user taps the button, and shows the outcome itself.
 * After a success, the form closes and the result page opens; for a matter or a quota application, the form just
 * closes. Otherwise the form stays open, and the user can submit it again: the server accepts it only once. The form
 * also closes if the user has edited it, but the server has the earlier version. A second tap meanwhile does nothing.
 */
export function useSubmission<Kind extends keyof Kinds>(kind: Kind, options: SubmissionOptions<Kind>) {
  const { validate, ready, terms, form, visibleForm = form, beforeSend, afterSent } = options
  const row = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const { type } = usePageParams(applications.loan.form, applications.claim.form, applications.trip.form)
  const busy = useBusy()
  const { submit } = useNumberedForm(kind)
  const ended = 'endedChannel' in row ? phone.channel(row.endedChannel) : undefined
  const sendForm = api.requestSilently as (name: string, record: object) => Promise<ResponseRecord>

  /** Closes the form after the application `no` was submitted, and opens the result page if there is one. */
  function finish(no: string) {
    const record = form()
    afterSent?.()
    if (!('endedChannel' in row)) {
      if (row.successText) utils.toast(row.successText)
      return utils.pop()
    }
    const replaced = 'origApplyNo' in record ? String(record.origApplyNo) : ''
    if (replaced) ended?.post({ result: row.endedResult, no: replaced })
    // On iPhones, leave the form open: the result page closes it when the user goes back.
    if (phone.environment.platform !== 'iOS') utils.pop()
    utils.open('components/expense/done', { from: row.code, no, type })
  }

  return async (): Promise<void> => {
    const no = await submit({
      atTap: readForm(visibleForm, { validate }),
      ready,
      terms,
      send(no) {
        beforeSend?.()
        return sendForm(row.add, { [row.number]: no, ...form() })
      },
      async reload() {
        const change = terms && (await busy(terms(false), '请稍候'))
        if (typeof change === 'string') utils.toast(change)
      },
    })
    if (no) finish(no)
  }
}
