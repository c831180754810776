import { usePhone } from '@/phone'

/**
 * What the start page stores of the user comes late right after the first sign-in, when a form may be open already.
 * Hears what `read` finds: at once, or as soon as it is there.
 */
export function useWhenStored<T>(read: () => Promise<T | undefined>, onStored: (found: T) => unknown): void {
  let isThere = false
  async function look(): Promise<void> {
    const found = isThere ? undefined : await read()
    if (found === undefined || isThere) return
    isThere = true
    await onStored(found)
  }
  usePhone().channel('userStored').listen(look)
  void look()
}
