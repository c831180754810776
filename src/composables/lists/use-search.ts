import { ref } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'

/**
 * Returns the state of a list's search, for the widget `search-result`. Call `search` with the typed keyword, or with
 * "" for the whole list. It passes the keyword to `load`, and the result of `load` to `onResponse`, unless a newer
 * search has begun.
 *
 * `keyword` is the keyword of the latest search. `shownKeyword` is that of the rows on the screen, and changes when the
 * response arrives.
 */
export function useSearch<Result>(
  load: (keyword: string) => Promise<Result>,
  onResponse: (response: Result) => void = () => {},
) {
  const latest = useLatestRequest()
  /** the keyword of the latest search; "" finds everything */
  const keyword = ref('')
  /** the keyword of the rows on the screen */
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
