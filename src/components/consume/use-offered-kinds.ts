import { shallowRef } from 'vue'
import { useRefusal } from '@/composables/answers/use-refusal'
import { useShared } from '@/shared'
import { Offer } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/** The kinds of cost that the company offers, in its own order and under its own names. */
export function useOfferedKinds() {
  const { api } = useShared()
  const tellRefusal = useRefusal()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    /**
     * Does nothing once they are there. Answers whether they are known; who wants to choose among them (`isWanted`)
     * hears why not.
     */
    async load(isWanted = false): Promise<boolean> {
      if (types.value.length) return true
      const answer = await api.ask('reimItem')
      if (answer.data) types.value = answer.data.filter(({ extattr1 }) => extattr1 === Offer.open)
      else if (isWanted && !types.value.length) tellRefusal(answer)
      return !!answer.data || !!types.value.length
    },
  }
}
