import { shallowRef, watch, type Ref } from 'vue'
import { usePhone } from '@/phone'
import type { ResponseRecord } from '#domain/records/response'
import { useShared, type Api } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'

/** the longest pause between two tries to load data, in milliseconds */
export const longestPause = 60_000

/**
 * Returns a ref with data that a page shows besides its main data, such as the city of an airport. The ref is undefined
 * until the data has loaded, and if the server has no data or refuses the request. If the outcome is unknown, `load`
 * runs again after 2 seconds, then at doubled intervals of up to a minute.
 *
 * `key` returns the id of this data, such as the airport's code, or undefined while the id is unknown. Whenever `key`
 * returns another id, the old data disappears and `load(id, request)` runs. `load` sends its request with `request`,
 * which shows errors only at the first try, or with `api.requestSilently`.
 */
export function useSecondaryData<Key extends string, Data>(
  key: () => Key | undefined,
  load: (key: Key, request: Api['request']) => Promise<ResponseRecord<Data>>,
): Readonly<Ref<Data | undefined>> {
  const phone = usePhone()
  const { api } = useShared()
  const data = shallowRef<Data>()
  let timer: number | undefined

  async function tryToLoad(current: Key, request = api.request, pause = 2000): Promise<void> {
    const response = await load(current, request)
    if (key() !== current) return
    const outcome = outcomeOf(response)
    if (outcome === 'data') data.value = response.data
    if (outcome === 'unknown')
      timer = phone.after(
        pause,
        () => void tryToLoad(current, api.requestSilently, Math.min(pause * 2, longestPause)),
      )
  }
  watch(
    key,
    (current) => {
      phone.stop(timer)
      data.value = undefined
      if (current) void tryToLoad(current)
    },
    { immediate: true },
  )
  return data
}
