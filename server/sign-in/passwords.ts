// Passwords, stored only as salted hashes. All users start with the same password, which is hashed at its first use.
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'

export interface Passwords {
  /**
   * Returns whether this is the user's password. An unknown id has the initial password, so also check whether the user
   * exists.
   */
  matches(userId: string, text: string): Promise<boolean>
  set(userId: string, text: string): Promise<void>
}

const hash = (text: string, salt: Buffer) =>
  new Promise<Buffer>((resolve, reject) =>
    scrypt(text, salt, 32, (error, key) => (error ? reject(error) : resolve(key))),
  )

async function hashWithSalt(text: string) {
  const salt = randomBytes(16)
  return { salt, key: await hash(text, salt) }
}
type StoredHash = Awaited<ReturnType<typeof hashWithSalt>>

/**
 * Creates a store of passwords. `initial` is the password of all users who haven't changed theirs:
 * - `await matches(userId, text)` is true if this is the user's password. Unknown ids have the `initial` password, so
 *   also check whether the user exists.
 * - `await set(userId, text)` changes the password.
 */
export function createPasswords(initial: string): Passwords {
  /** the hashes of changed passwords, by user id */
  const changed = new Map<string, StoredHash>()
  let initialHash: Promise<StoredHash> | undefined

  return {
    async set(userId, text) {
      changed.set(userId, await hashWithSalt(text))
    },
    async matches(userId, text) {
      const { salt, key } = changed.get(userId) ?? (await (initialHash ??= hashWithSalt(initial)))
      return timingSafeEqual(await hash(text, salt), key)
    },
  }
}
