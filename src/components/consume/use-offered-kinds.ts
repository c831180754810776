import { shallowRef } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useShared } from '@/shared'
import { CostKindState } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/** The kinds of cost that the company offers, in its own order and under its own names. */
export function useOfferedKinds() {
  const { api } = useShared()
  const showError = useErrorToast()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    /**
     * Does nothing once they are there. Answers whether they are known; who wants to choose among them (`isWanted`)
     * hears why not.
     */
    async load(isWanted = false): Promise<boolean> {
      if (types.value.length) return true
      const answer = await api.request('reimItem')
      if (answer.data) types.value = answer.data.filter(({ extattr1 }) => extattr1 === CostKindState.open)
      else if (isWanted && !types.value.length) showError(answer)
      return !!answer.data || !!types.value.length
    },
  }
}
