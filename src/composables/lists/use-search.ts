import { ref } from 'vue'
import { useLatestRequest } from '@/composables/data/use-latest-request'

/**
 * The search of a list. Its rows stay in use until the answer has come, and only the last question counts;
 * `search-result` tells how far it is.
 */
export function useSearch<Answer>(
  load: (keyword: string) => Promise<Answer>,
  onResponse: (answer: Answer) => void = () => {},
) {
  const latest = useLatestRequest()
  /** what was asked for last, "" for everything */
  const keyword = ref('')
  /** what the rows on the screen were found by */
  const shown = ref('')

  return {
    keyword,
    shown,
    search(text: string): Promise<void> {
      keyword.value = text
      return latest(load(text), (answer) => {
        shown.value = text
        onResponse(answer)
      })
    },
  }
}
