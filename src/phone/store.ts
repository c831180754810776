// The browser's storage. What it refuses, being full or forbidden, this window remembers by itself.

const remembered = new Map<string, string>()

/** Undefined where the browser lets nobody in. */
function attempt<T>(run: () => T): T | undefined {
  try {
    return run()
  } catch {
    return undefined
  }
}

export const store = {
  read: (key: string): string | null =>
    remembered.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null,
  write(key: string, text: string): void {
    try {
      localStorage.setItem(key, text)
      remembered.delete(key)
    } catch (error) {
      console.warn(`${key} is kept for this window only.`, error)
      remembered.set(key, text)
    }
  },
  remove(key: string): void {
    remembered.delete(key)
    attempt(() => localStorage.removeItem(key))
  },
  keys: (): string[] => [...remembered.keys(), ...(attempt(() => Object.keys(localStorage)) ?? [])],
}

// What another window has written since is newer.
addEventListener('storage', ({ key }) => {
  if (key === null) remembered.clear()
  else remembered.delete(key)
})
