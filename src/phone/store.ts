// Wraps the browser's `localStorage`. If that is full or forbidden, texts are kept in memory, for this window only.

const inMemory = new Map<string, string>()

function attempt<T>(run: () => T): T | undefined {
  try {
    return run()
  } catch {
    return undefined
  }
}

export const store = {
  read: (key: string): string | null => inMemory.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null,
  write(key: string, text: string): void {
    try {
      localStorage.setItem(key, text)
      inMemory.delete(key)
    } catch (error) {
      console.warn(`${key} is kept for this window only.`, error)
      inMemory.set(key, text)
    }
  },
  remove(key: string): void {
    inMemory.delete(key)
    attempt(() => localStorage.removeItem(key))
  },
  keys: (): string[] => [...inMemory.keys(), ...(attempt(() => Object.keys(localStorage)) ?? [])],
}

// When another window stores a new text, delete this window's copy in memory: `read` would return the old copy.
addEventListener('storage', ({ key }) => {
  if (key === null) inMemory.clear()
  else inMemory.delete(key)
})
