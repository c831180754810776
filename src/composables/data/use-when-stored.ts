import { usePhone } from '@/phone'

/**
 * Waits for data about the user that the home page stores on the phone, and passes it to `onStored`, once. `read` reads
 * the data from the storage. Right after the first sign-in the data may be missing: `read` has to resolve to undefined
 * then, and runs again when the home page has stored it.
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
