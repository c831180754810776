import { shallowRef } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useShared } from '@/shared'
import { CostKindState } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/**
 * Returns the kinds of cost that the company offers. `types` is a ref with their codes and names, in the company's
 * order; it is `[]` at first. `load` loads them, and returns whether that has succeeded.
 */
export function useOfferedKinds() {
  const { api } = useShared()
  const showError = useErrorToast()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    /**
     * Loads the kinds of cost, unless they are loaded already. Returns false if that fails, and true even if the
     * company offers none. With `showsError`, a toast says why loading has failed: set it if the user is waiting to
     * choose a kind.
     */
    async load(showsError = false): Promise<boolean> {
      if (types.value.length) return true
      const response = await api.request('reimItem')
      if (response.data) types.value = response.data.filter(({ extattr1 }) => extattr1 === CostKindState.open)
      else if (showsError && !types.value.length) showError(response)
      return !!response.data || !!types.value.length
    },
  }
}
