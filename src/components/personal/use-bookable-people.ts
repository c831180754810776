import { lackOf } from '@/composables/answers/use-refusal'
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
    async ask(page): Promise<ResponseRecord<Paged<BookablePerson>>> {
      // Nobody tells how many there are: the end is where the next page is empty. Its user hasn't asked for that one, and
      // reads nothing of it.
      const [{ data, ...answer }, next] = await Promise.all([
        api.ask('queryAllByApp', asked(page)),
        api.send('queryAllByApp', asked(page + 1)),
      ])
      if (lackOf(answer)) return answer
      const found = Array.isArray(data) ? data : []
      const isLast = !lackOf(next) && !next.data?.length
      const earlier = page > 1 ? list.state.rows.length : 0
      const totalCount = isLast ? earlier + found.length : Infinity
      return { ...answer, data: { totalCount, items: business.bubbleContact(found) } }
    },
    key: (person) => person.userId,
    tellEnd: true,
  })
  return { ...people, list }
}
