// The stored pictures: those that users have uploaded, and the drawings in the sample data.
import { randomBytes } from 'node:crypto'
import type { Employee } from '../tables'

interface StoredFile {
  /** a user id, "" for pictures that all users may see */
  owner: string
  /** the MIME type, such as "image/png" */
  type: string
  bytes: Uint8Array | string
}

export interface Files {
  /**
   * Stores a picture that a user has uploaded, and returns its new key. `owner` is the user's id, `type` the MIME type.
   */
  add(owner: string, type: string, bytes: Uint8Array): string
  /**
   * Stores an SVG drawing under a key that the caller chooses, such as "shop-1". `owner` is a user id. Without it all
   * users may see the drawing.
   */
  addDrawing(key: string, svg: string, owner?: string): void
  /** Returns a picture, undefined for an unknown key. Doesn't check the user's rights: see `mayReadFile`. */
  get(key: string): StoredFile | undefined
  /** Returns whether the user is the picture's owner, false for an unknown key. */
  owns(user: Employee, key: string): boolean
}

/** Creates `world.files`. */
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
