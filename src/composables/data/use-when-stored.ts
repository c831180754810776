import { usePhone } from '@/phone'

/**
 * Calls `onStored` once, with the value that `read` finds in the phone's storage. Right after the first sign-in there
 * may be no value yet: `read` has to resolve to undefined then. It runs again when the home page has stored the user's
 * data.
 */
export function useWhenStored<T>(read: () => Promise<T | undefined>, onStored: (value: T) => unknown): void {
  let isDone = false
  async function check(): Promise<void> {
    const value = isDone ? undefined : await read()
    if (value === undefined || isDone) return
    isDone = true
    await onStored(value)
  }
  usePhone().channel('userStored').listen(check)
  void check()
}
