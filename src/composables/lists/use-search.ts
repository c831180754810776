import { ref } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'

/**
 * Returns the state of a list that the user can search by a keyword. `load(keyword)` has to request the matching rows,
 * or all rows for "". `onResponse` gets its result, unless a newer search has begun.
 *
 * Pass `keyword` and `shownKeyword` to the widget `search-result`, which shows them above the list. If the list is from
 * `usePagedList`, `load` is `() => list.search()`, and the list's `requestRows` sends `keyword.value`.
 */
export function useSearch<Result>(
  load: (keyword: string) => Promise<Result>,
  onResponse: (response: Result) => void = () => {},
) {
  const latest = useLatestRequest()
  const keyword = ref('')
  const shownKeyword = ref('')

  return {
    /** the keyword of the latest search */
    keyword,
    /** the keyword of the rows on the screen. It changes when a search has ended, even if the search has failed. */
    shownKeyword,
    search(text: string): Promise<void> {
      keyword.value = text
      return latest(load(text), (response) => {
        shownKeyword.value = text
        onResponse(response)
      })
    },
  }
}
