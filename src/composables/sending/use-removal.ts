import type { ResponseRecord } from '#domain/records/response'
import type { PagedList } from '@/composables/lists/use-paged-list'
import { useShared } from '@/shared'
import { useServerAction } from './use-server-action'

/**
 * Returns a function that deletes a row with the request `remove`, and removes it from `list`: `deleteRow(key)`. It
 * doesn't ask the user to confirm, but shows them the outcome. It resolves to true if the row isn't in `list` any more:
 * after a refusal, a failure or a lost response, `list` is reloaded, because another window may have deleted the row.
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
