import { usePhone } from '@/phone'
import { hasField } from '@/rules/claims/fields'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the function to call when the user taps the date in a record's form. It opens the date picker for
 * `form.lineDate`. For flights, trains and coaches, it then opens the time picker for `form.lineTime`. If the user
 * cancels the time picker, an empty time becomes the current time.
 *
 * On an iPhone, the function differs in two ways:
 * - It ignores taps for a second after the date picker has closed.
 * - If the user has cancelled the time picker, the next tap opens only the time picker.
 */
export function useLineDate(form: RecordForm) {
  const phone = usePhone()
  const { utils } = useShared()
  const isIOS = phone.environment.platform === 'iOS'
  let isPaused = false
  let isTimeNext = false

  async function pickTime() {
    const { data } = await phone.pickTime({ value: form.lineTime })
    form.lineTime = data ?? (form.lineTime || utils.getCurrentTime())
    isTimeNext = isIOS && !data
  }

  return async function onStartDate(): Promise<void> {
    if (isPaused) return
    if (isTimeNext && form.lineDate && hasField(form, 'lineTime')) return pickTime()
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
