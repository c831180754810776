import type { RequestOf } from '#domain/operations'
import type { Paged, ResponseRecord } from '#domain/records/response'
import type { BookablePerson } from '#domain/records/traveller'
import { loadErrorOf } from '@/composables/data/use-error-toast'
import { usePagedList } from '@/composables/lists/use-paged-list'
import { useShared } from '@/shared'

/**
 * Returns a list of the people who can be booked, which the user can search by name. `query` has the department
 * (`deptId`, "" for the whole company), and the flight or hotel stay for which the server checks each person's travel
 * standard.
 */
export function useBookablePeople(query: Omit<RequestOf<'queryAllByApp'>, 'userName' | 'page'>) {
  const { api, business } = useShared()

  const list = usePagedList<BookablePerson>({
    async requestRows(page, _limit, userName): Promise<ResponseRecord<Paged<BookablePerson>>> {
      // The server doesn't send the total number of people, so request the next page too. If it is empty, this page is
      // the last one. Otherwise count one more person than the list has.
      const [{ data, ...response }, next] = await Promise.all([
        api.request('queryAllByApp', { ...query, userName, page }),
        api.requestSilently('queryAllByApp', { ...query, userName, page: page + 1 }),
      ])
      if (loadErrorOf(response)) return response
      const found = Array.isArray(data) ? data : []
      const isLast = !loadErrorOf(next) && !next.data?.length
      const earlier = page > 1 ? list.state.rows.length : 0
      const totalCount = earlier + found.length + (isLast ? 0 : 1)
      return { ...response, data: { totalCount, items: business.bubbleContact(found) } }
    },
    key: (person) => person.userId,
    // The server chooses the number of people on a page, so any page without new people ends the list.
    size: Infinity,
    showEnd: true,
  })
  return list
}
