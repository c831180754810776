import type { PagedList } from '@/composables/lists/use-paged-list'
import { useShared, type ResponseRecord } from '@/shared'
import { useServerAction } from './use-server-action'

/**
 * Returns a function that deletes a row of `list` at the server, by the row's key, without asking the user to confirm.
 * `remove(key)` sends the request. The function blocks the page with 正在删除中, shows 删除成功 or why it failed, and
 * removes the row from `list`.
 *
 * It resolves to true if `list` doesn't have the row any more. That is possible even after a refusal, a failure or a
 * lost response: `list` is then reloaded, and the row may be gone.
 */
export function useRemoval<Row, Key>(
  list: PagedList<Row>,
  remove: (key: Key) => Promise<ResponseRecord<unknown>>,
) {
  const { utils } = useShared()
  const runAction = useServerAction()

  return async (key: Key): Promise<boolean> => {
    const isListed = () => list.state.rows.some((row) => list.key(row) === key)
    let isReloaded = false
    async function isDone(): Promise<boolean | undefined> {
      isReloaded = true
      return (await list.reload()) ? !isListed() : undefined
    }
    const reload = () => isReloaded || list.reload()
    if (await runAction(() => remove(key), { msg: '正在删除中，请稍候', isDone, reload })) {
      utils.toast('删除成功')
      list.remove(key)
    }
    return !isListed()
  }
}
