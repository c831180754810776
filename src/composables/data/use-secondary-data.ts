import { shallowRef, watch, type Ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'

const longestPause = 60_000

/**
 * What a page tells beside its own record, such as names for codes: asked for as soon as `about` is known, and anew when
 * that is something else. A lost answer spoils nothing: without a word the same is asked again, a little later each
 * time, and the page has it when it comes.
 */
export function useSecondaryData<About extends string, Found>(
  about: () => About | undefined,
  load: (about: About, ask: Api['request']) => Promise<ResponseRecord<Found>>,
): Readonly<Ref<Found | undefined>> {
  const phone = usePhone()
  const { api } = useShared()
  const found = shallowRef<Found>()
  let timer: number | undefined

  async function look(asked: About, by = api.request, pause = 2000): Promise<void> {
    const answer = await load(asked, by)
    if (about() !== asked) return
    const outcome = outcomeOf(answer)
    if (outcome === 'data') found.value = answer.data
    if (outcome === 'unknown')
      timer = phone.after(
        pause,
        () => void look(asked, api.requestSilently, Math.min(pause * 2, longestPause)),
      )
  }
  watch(
    about,
    (asked) => {
      phone.stop(timer)
      found.value = undefined
      if (asked) void look(asked)
    },
    { immediate: true },
  )
  return found
}
