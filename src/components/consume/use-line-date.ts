import { usePhone } from '@/phone'
import { hasField } from '@/rules/claims/fields'
import { useShared } from '@/shared'
import type { RecordForm } from './record-form'

/**
 * The date row of a record. For a departure the time is asked for right after the day: nothing else can be opened in
 * between. On an iPhone the next tap asks for the time as long as none was picked.
 */
export function useLineDate(form: RecordForm) {
  const phone = usePhone()
  const { utils } = useShared()
  const isIOS = phone.environment.platform === 'iOS'
  let isPaused = false
  let isTimeNext = false

  async function pickTime() {
    const { data } = await phone.pickTime({ value: form.lineTime })
    // Who doesn't care has left just now; a time that is there already stays.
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
