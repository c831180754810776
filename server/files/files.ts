// Pictures: those that people upload, and a few that the server draws itself.
import { randomBytes } from 'node:crypto'
import type { Employee } from '../tables'

interface StoredFile {
  /** "" for pictures that everybody may see */
  owner: string
  type: string
  bytes: Uint8Array | string
}

export interface Files {
  /** Keeps an uploaded picture under a random key. */
  add(owner: string, type: string, bytes: Uint8Array): string
  /** A picture that the server draws itself: "shop-1", "bill-3". */
  draw(key: string, svg: string, owner?: string): void
  get(key: string): StoredFile | undefined
  owns(user: Employee, key: string): boolean
}

export function createFiles(): Files {
  const files = new Map<string, StoredFile>()
  return {
    add(owner, type, bytes) {
      const key = randomBytes(16).toString('hex')
      files.set(key, { owner, type, bytes })
      return key
    },
    draw: (key, svg, owner = '') => void files.set(key, { owner, type: 'image/svg+xml', bytes: svg }),
    get: (key) => files.get(key),
    owns: (user, key) => files.get(key)?.owner === user.userId,
  }
}
