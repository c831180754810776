import { shallowRef } from 'vue'
import { useShared } from '@/shared'

/** The kinds of cost that the company offers, in its own order and under its own names. */
export function useOfferedKinds() {
  const { api } = useShared()
  const types = shallowRef<{ code: string; name: string }[]>([])

  return {
    types,
    /** Does nothing once they are there. */
    async load(): Promise<void> {
      if (types.value.length) return
      const items = (await api.get('reimItem')) ?? []
      types.value = items.filter(({ extattr1 }) => String(extattr1) === '1')
    },
  }
}
