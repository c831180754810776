import { usePhone } from '@/phone'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'

/**
 * Returns a function that deletes consumption records after the user has confirmed: `remove(lineIds)`. It also removes
 * them from open claim forms, and from the records that the phone has stored for the next claim. A toast shows the
 * outcome. `reload` runs after a refusal, a failure or an unknown outcome.
 *
 * The function resolves to true if the records are deleted, otherwise to false, or to undefined if an earlier call is
 * still running. For a record that was never saved, pass `[]`: the function then only asks the user to confirm, and
 * resolves to true if they do.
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
