import { loadErrorOf } from '@/composables/data/use-error-toast'
import { usePagedList } from '@/composables/lists/use-paged-list'
import { useSearch } from '@/composables/lists/use-search'
import { useShared, type Paged, type ResponseRecord } from '@/shared'
import type { RequestOf } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'

/**
 * Returns the people of the company or of one department who can be booked, as a list that loads page by page, and the
 * search by name. The list is empty until `list.load` or `search` is called.
 */
export function useBookablePeople(query: Omit<RequestOf<'queryAllByApp'>, 'userName' | 'page'>) {
  const { api, business } = useShared()
  const people = useSearch((): Promise<void> => list.search())
  const queryFor = (page: number) => ({ ...query, userName: people.keyword.value, page })

  const list = usePagedList<BookablePerson>({
    async requestRows(page): Promise<ResponseRecord<Paged<BookablePerson>>> {
      // The server doesn't send the number of people. The list ends where the next page is empty, so that page is
      // requested too: silently, since the user hasn't asked for it.
      const [{ data, ...response }, next] = await Promise.all([
        api.request('queryAllByApp', queryFor(page)),
        api.requestSilently('queryAllByApp', queryFor(page + 1)),
      ])
      if (loadErrorOf(response)) return response
      const found = Array.isArray(data) ? data : []
      const isLast = !loadErrorOf(next) && !next.data?.length
      const earlier = page > 1 ? list.state.rows.length : 0
      const totalCount = isLast ? earlier + found.length : Infinity
      return { ...response, data: { totalCount, items: business.bubbleContact(found) } }
    },
    key: (person) => person.userId,
    showEnd: true,
  })
  return { ...people, list }
}
