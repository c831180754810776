// Stores the passwords of users as salted hashes.
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'

export interface Passwords {
  /**
   * Returns whether `text` is the user's password. Also check whether the user exists: an unknown id has the initial
   * password.
   */
  matches(userId: string, text: string): Promise<boolean>
  /** Changes the user's password. Accepts any text, so validate the new password first. */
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

/** Creates a store of passwords. All users have the password `initial` until they change it. */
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
