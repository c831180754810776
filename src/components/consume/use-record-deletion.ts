import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'

/** Deletes records that the user wants gone, and takes them out of the claim that is being put together. */
export function useRecordDeletion(reload?: () => unknown) {
  const phone = usePhone()
  const { api, utils } = useShared()
  const runAction = useServerAction()
  const claims = phone.channel('deletebill')

  /** Answers whether they are gone; a record that was never saved is as soon as the user says so. */
  return ignoreWhileRunning(async (lineIds: string[]): Promise<boolean> => {
    if (!(await utils.confirm('是否确认删除？'))) return false
    if (!lineIds.length) return true
    const answer = await runAction(() => api.requestSilently('reimLineDelete', { lineIds }), {
      msg: '正在删除中，请稍候',
      isRepeatable: true,
      reload,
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
