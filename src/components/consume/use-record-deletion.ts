import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/sending/ignore-while-running'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'

/**
 * Returns a function that asks for confirmation, then deletes these records and removes them from the claim form. Its
 * result is true if they are gone; otherwise the user has cancelled or read why. Without ids (a record that was never
 * saved) nothing is sent, and the confirmation is enough. `reload` runs if the server refuses or the outcome is
 * unknown.
 */
export function useRecordDeletion(reload?: () => unknown) {
  const phone = usePhone()
  const { api, utils } = useShared()
  const runAction = useServerAction()
  const claims = phone.channel('deletebill')

  return ignoreWhileRunning(async (lineIds: string[]): Promise<boolean> => {
    if (!(await utils.confirm('是否确认删除？'))) return false
    if (!lineIds.length) return true
    const response = await runAction(() => api.requestSilently('reimLineDelete', { lineIds }), {
      msg: '正在删除中，请稍候',
      isRepeatable: true,
      reload,
    })
    if (!response) return false
    utils.toast(response.retMsg)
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
