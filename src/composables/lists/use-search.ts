import { ref } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'

/**
 * Returns the state of a list that the user can search.
 * - `search(text)` searches for a typed keyword, or loads the whole list for "". It calls `load(text)`, and then
 *   `onResponse` with the result. If a newer search has begun in the meantime, it doesn't call `onResponse`.
 * - `keyword`, a ref, is the keyword of the latest search.
 * - `shownKeyword`, a ref, is the keyword of the rows on the screen. It changes when the search has ended, even if the
 *   search has failed.
 *
 * The widget `search-result` shows both keywords above the list. If the list is from `usePagedList`, `load` returns
 * `list.search()`, and `requestRows` sends `keyword.value`.
 */
export function useSearch<Result>(
  load: (keyword: string) => Promise<Result>,
  onResponse: (response: Result) => void = () => {},
) {
  const latest = useLatestRequest()
  /** the keyword of the latest search; "" finds everything */
  const keyword = ref('')
  /** the keyword of the rows on the screen; differs from `keyword` while a search is running */
  const shownKeyword = ref('')

  return {
    keyword,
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
