import { usePhone } from '@/phone'

/**
 * Calls `onStored` once, with the value that `read` finds in storage. Right after the first sign-in there may be no
 * value yet, and `read` returns undefined. It is then called again when the home page has loaded and stored the user's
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
