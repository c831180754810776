import { usePhone } from '@/phone'
import { once } from '@/composables/sending/once'
import { useSending } from '@/composables/sending/use-sending'
import { useShared } from '@/shared'

/** Deletes records that the user wants gone, and takes them out of the claim that is being put together. */
export function useRecordDeletion(lookAgain?: () => unknown) {
  const phone = usePhone()
  const { api, utils } = useShared()
  const send = useSending()
  const claims = phone.channel('deletebill')

  /** Answers whether they are gone; a record that was never saved is as soon as the user says so. */
  return once(async (lineIds: string[]): Promise<boolean> => {
    if (!(await utils.isMeant('是否确认删除？'))) return false
    if (!lineIds.length) return true
    const answer = await send(() => api.send('reimLineDelete', { lineIds }), {
      msg: '正在删除中，请稍候',
      isRepeatable: true,
      lookAgain,
    })
    if (!answer) return false
    utils.toast(answer.retMsg)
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
