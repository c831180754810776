import { usePhone } from '@/phone'
import { hasField } from '@/rules/claims/fields'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * Returns the tap handler of a record's date row. It opens the date picker and, for departures, the time picker right
 * after it: nothing else can be opened in between. On an iPhone, taps are ignored for a second after the date picker
 * has closed; if no time was picked, the next tap opens the time picker alone.
 */
export function useLineDate(form: RecordForm) {
  const phone = usePhone()
  const { utils } = useShared()
  const isIOS = phone.environment.platform === 'iOS'
  let isPaused = false
  let isTimeNext = false

  async function pickTime() {
    const { data } = await phone.pickTime({ value: form.lineTime })
    // If the time picker was cancelled, keep the time, or use the current one if there is none.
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
