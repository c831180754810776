import { shallowRef } from 'vue'
import { CostKindState } from '#domain/codes/accounting'
import type { CostKind } from '#domain/codes/lines'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useShared } from '@/shared'

/** Returns the cost kinds that the company offers. */
export function useOfferedKinds() {
  const { api } = useShared()
  const showError = useErrorToast()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    /** the codes and names of the cost kinds, in the company's order; `[]` until they have loaded */
    types,
    /**
     * Loads the cost kinds, unless `types` already has some. Resolves to false if loading has failed, and to true even
     * if the company offers none. Set `showsError` if the user is waiting to choose a kind: a toast then shows why
     * loading has failed.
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
