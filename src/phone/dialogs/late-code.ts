// Code that the first page can do without. It is fetched while the phone is idle, so that using it never waits.

export interface LateCode<T> {
  readonly ready?: T
  fetch(): Promise<T>
}

const known: LateCode<unknown>[] = []

export function lateCode<T>(load: () => Promise<{ default: T }>): LateCode<T> {
  const code = {
    ready: undefined as T | undefined,
    async fetch() {
      return (code.ready ??= (await load()).default)
    },
  }
  known.push(code)
  return code
}

export async function fetchLateCode(): Promise<void> {
  for (const code of known) await code.fetch().catch(console.error)
}
