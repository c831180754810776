import { ref } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'

/**
 * The search of a list. Its rows stay in use until the answer has come, and only the last question counts;
 * `search-result` tells how far it is.
 */
export function useSearch<Answer>(
  ask: (keyword: string) => Promise<Answer>,
  hear: (answer: Answer) => void = () => {},
) {
  const latest = useLatest()
  /** what was asked for last, "" for everything */
  const keyword = ref('')
  /** what the rows on the screen were found by */
  const shown = ref('')

  return {
    keyword,
    shown,
    search(text: string): Promise<void> {
      keyword.value = text
      return latest(ask(text), (answer) => {
        shown.value = text
        hear(answer)
      })
    },
  }
}
