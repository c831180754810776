import { once } from '@/composables/once'
import { useBusy } from '@/composables/use-busy'
import { useRefusal } from '@/composables/use-refusal'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** Deletes records that the user wants gone, and takes them out of the claim that is being put together. */
export function useRecordDeletion() {
  const phone = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const tellAnswer = useRefusal()
  const claims = phone.channel('deletebill')

  /** Answers whether they are gone; a record that was never saved is as soon as the user says so. */
  return once(async (lineIds: string[]): Promise<boolean> => {
    if (!(await utils.isMeant('是否确认删除？'))) return false
    if (!lineIds.length) return true
    const answer = await busy(api.ask('reimLineDelete', { lineIds }))
    tellAnswer(answer)
    if (answer.retCode !== '200') return false
    const chosen = await utils.read('consume')
    if (Array.isArray(chosen))
      await utils.write(
        'consume',
        chosen.filter(({ lineId }) => !lineIds.includes(lineId)),
      )
    claims.post({ result: { lineIds } })
    return true
  })
}
