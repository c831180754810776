import { ref } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'

/**
 * Returns the keywords of a list's search, which the widget `search-result` shows, and the function `search`. `search`
 * takes the typed keyword, or "" for the whole list, and calls `load` with it. It calls `onResponse` with the result,
 * unless a newer search has begun. Until then the list keeps its former rows.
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
