import type { PagedList } from '@/composables/lists/use-paged-list'
import { useShared, type ResponseRecord } from '@/shared'
import { useServerAction } from './use-server-action'

/**
 * Deletes a row of a list and drops it there. Where nobody has heard the answer, or the server refuses, the list is
 * read anew and tells how things stand. Answers whether the row has gone.
 */
export function useRemoval<Row, Key>(
  list: PagedList<Row>,
  remove: (key: Key) => Promise<ResponseRecord<unknown>>,
) {
  const { utils } = useShared()
  const runAction = useServerAction()

  return async (key: Key): Promise<boolean> => {
    const isListed = () => list.state.rows.some((row) => list.key(row) === key)
    let isRead = false
    async function isDone(): Promise<boolean | undefined> {
      isRead = true
      return (await list.reload()) ? !isListed() : undefined
    }
    const reload = () => isRead || list.reload()
    if (await runAction(() => remove(key), { msg: '正在删除中，请稍候', isDone, reload })) {
      utils.toast('删除成功')
      list.remove(key)
    }
    return !isListed()
  }
}
