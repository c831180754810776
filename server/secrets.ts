// Passwords, kept as salted hashes only. Everybody starts with the same one, hashed when it is first asked for.
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'

export interface Secrets {
  matches(userId: string, text: string): Promise<boolean>
  set(userId: string, text: string): Promise<void>
}

const hash = (text: string, salt: Buffer) =>
  new Promise<Buffer>((resolve, reject) =>
    scrypt(text, salt, 32, (error, key) => (error ? reject(error) : resolve(key))),
  )

export function createSecrets(initial: string): Secrets {
  const kept = new Map<string, { salt: Buffer; key: Buffer }>()

  async function set(userId: string, text: string) {
    const salt = randomBytes(16)
    kept.set(userId, { salt, key: await hash(text, salt) })
  }

  return {
    set,
    async matches(userId, text) {
      if (!kept.has(userId)) await set(userId, initial)
      const { salt, key } = kept.get(userId)!
      return timingSafeEqual(await hash(text, salt), key)
    },
  }
}
