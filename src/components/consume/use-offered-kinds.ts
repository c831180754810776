import { shallowRef } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useShared } from '@/shared'
import { CostKindState } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/**
 * Returns the cost kinds that the company offers, and a function that loads them:
 * - `types` is a ref with their codes and names, in the company's order. It is `[]` until they have loaded.
 * - `load()` loads them, unless `types` already has some. It resolves to false if the server sends no list, and to true
 *   even if the list is empty. `load(true)` also shows a toast if there is no list: call it when the user is waiting to
 *   choose a kind.
 */
export function useOfferedKinds() {
  const { api } = useShared()
  const showError = useErrorToast()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    async load(showsError = false): Promise<boolean> {
      if (types.value.length) return true
      const response = await api.request('reimItem')
      if (response.data) types.value = response.data.filter(({ extattr1 }) => extattr1 === CostKindState.open)
      else if (showsError && !types.value.length) showError(response)
      return !!response.data || !!types.value.length
    },
  }
}
