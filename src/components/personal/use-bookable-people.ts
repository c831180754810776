import { loadErrorOf } from '@/composables/data/use-error-toast'
import { usePagedList } from '@/composables/lists/use-paged-list'
import { useSearch } from '@/composables/lists/use-search'
import { useShared, type Paged, type ResponseRecord } from '@/shared'
import type { SentWith } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'

/** Everybody of the company or of a department who can be booked, page by page, and the search by name. */
export function useBookablePeople(question: Omit<SentWith<'queryAllByApp'>, 'userName' | 'page'>) {
  const { api, business } = useShared()
  const people = useSearch((): Promise<void> => list.search())
  const asked = (page: number) => ({ ...question, userName: people.keyword.value, page })

  const list = usePagedList<BookablePerson>({
    async requestRows(page): Promise<ResponseRecord<Paged<BookablePerson>>> {
      // Nobody tells how many there are: the end is where the next page is empty. Its user hasn't asked for that one, and
      // reads nothing of it.
      const [{ data, ...answer }, next] = await Promise.all([
        api.request('queryAllByApp', asked(page)),
        api.requestSilently('queryAllByApp', asked(page + 1)),
      ])
      if (loadErrorOf(answer)) return answer
      const found = Array.isArray(data) ? data : []
      const isLast = !loadErrorOf(next) && !next.data?.length
      const earlier = page > 1 ? list.state.rows.length : 0
      const totalCount = isLast ? earlier + found.length : Infinity
      return { ...answer, data: { totalCount, items: business.bubbleContact(found) } }
    },
    key: (person) => person.userId,
    showEnd: true,
  })
  return { ...people, list }
}
