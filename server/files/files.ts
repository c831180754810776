// The pictures that users have uploaded, and those that the server draws.
import { randomBytes } from 'node:crypto'
import type { Employee } from '../tables'

interface StoredFile {
  /** a user id, "" for pictures that everybody may see */
  owner: string
  type: string
  bytes: Uint8Array | string
}

export interface Files {
  /** Stores an uploaded picture and returns its random key. */
  add(owner: string, type: string, bytes: Uint8Array): string
  /** Stores a drawing under a key such as "shop-1". Without an owner everybody may see it. */
  addDrawing(key: string, svg: string, owner?: string): void
  get(key: string): StoredFile | undefined
  owns(user: Employee, key: string): boolean
}

/**
 * Creates an empty store for pictures, in memory:
 * - `add(owner, type, bytes)` stores a picture that a user has uploaded, and returns its key. `owner` is the user's id.
 * - `addDrawing(key, svg, owner)` stores a drawing under a key that the caller chooses. Without an `owner` all users
 *   may see it.
 * - `get(key)` returns a picture, undefined for an unknown key. It checks no rights: call `mayReadFile` first.
 * - `owns(user, key)` returns whether the user is the picture's owner.
 */
export function createFiles(): Files {
  const files = new Map<string, StoredFile>()
  return {
    add(owner, type, bytes) {
      const key = randomBytes(16).toString('hex')
      files.set(key, { owner, type, bytes })
      return key
    },
    addDrawing: (key, svg, owner = '') => void files.set(key, { owner, type: 'image/svg+xml', bytes: svg }),
    get: (key) => files.get(key),
    owns: (user, key) => files.get(key)?.owner === user.userId,
  }
}
