import { shallowRef } from 'vue'
import { useShared } from '@/shared'
import { Offer } from '@/shared/codes/accounting'
import type { CostKind } from '@/shared/codes/lines'

/** The kinds of cost that the company offers, in its own order and under its own names. */
export function useOfferedKinds() {
  const { api } = useShared()
  const types = shallowRef<{ code: CostKind; name: string }[]>([])

  return {
    types,
    /** Does nothing once they are there. */
    async load(): Promise<void> {
      if (types.value.length) return
      const items = (await api.get('reimItem')) ?? []
      types.value = items.filter(({ extattr1 }) => String(extattr1) === Offer.open)
    },
  }
}
