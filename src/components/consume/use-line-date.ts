import { usePhone } from '@/phone'
import { hasField } from '#domain/rules/claims/fields'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the function to call when the user taps the date in a record's form. It lets the user pick `form.lineDate`
 * and, for a flight, train or coach, also `form.lineTime`. If the user cancels the time picker, an empty time becomes
 * the current time. If the day is locked, the user can pick only the time, and an empty time stays empty.
 */
export function useLineDate(form: RecordForm, locked: { lineDate: boolean }) {
  const phone = usePhone()
  const { utils } = useShared()
  const isIOS = phone.environment.platform === 'iOS'
  /** true for a second after the date picker has closed on an iPhone: taps are ignored */
  let isPaused = false
  /** true if the user has cancelled the time picker on an iPhone: the next tap opens only the time picker */
  let isTimeNext = false

  async function pickTime() {
    const { data } = await phone.pickTime({ value: form.lineTime })
    form.lineTime = data ?? (form.lineTime || (locked.lineDate ? '' : utils.getCurrentTime()))
    isTimeNext = isIOS && !data
  }

  return async function onStartDate(): Promise<void> {
    if (isPaused) return
    if ((locked.lineDate || (isTimeNext && form.lineDate)) && hasField(form, 'lineTime')) return pickTime()
    const { data } = await phone.pickDate({ value: form.lineDate })
    if (isIOS) {
      isPaused = true
      phone.after(1000, () => (isPaused = false))
    }
    if (!data) return
    form.lineDate = data
    if (!hasField(form, 'lineTime')) return
    await pickTime()
  }
}
