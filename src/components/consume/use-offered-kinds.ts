import { shallowRef } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useShared } from '@/shared'
import { CostKindState } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/**
 * Returns the cost kinds that the company offers. `types` is a ref with their codes and names, in the company's order.
 * It is `[]` until you call `load()`, which resolves to false if loading fails. If the user is waiting to choose a
 * kind, call `load(true)`: it also shows a failure as a toast.
 */
export function useOfferedKinds() {
  const { api } = useShared()
  const showError = useErrorToast()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    /** Loads the cost kinds, unless they are loaded already. Resolves to true even if the company offers none. */
    async load(showsError = false): Promise<boolean> {
      if (types.value.length) return true
      const response = await api.request('reimItem')
      if (response.data) types.value = response.data.filter(({ extattr1 }) => extattr1 === CostKindState.open)
      else if (showsError && !types.value.length) showError(response)
      return !!response.data || !!types.value.length
    },
  }
}
