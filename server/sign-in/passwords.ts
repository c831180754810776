// Passwords, kept as salted hashes only. Everybody starts with the same one, hashed when it is first asked for.
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'

export interface Passwords {
  matches(userId: string, text: string): Promise<boolean>
  set(userId: string, text: string): Promise<void>
}

const hash = (text: string, salt: Buffer) =>
  new Promise<Buffer>((resolve, reject) =>
    scrypt(text, salt, 32, (error, key) => (error ? reject(error) : resolve(key))),
  )

async function seal(text: string) {
  const salt = randomBytes(16)
  return { salt, key: await hash(text, salt) }
}
type Sealed = Awaited<ReturnType<typeof seal>>

export function createPasswords(initial: string): Passwords {
  const own = new Map<string, Sealed>()
  let first: Promise<Sealed> | undefined

  return {
    async set(userId, text) {
      own.set(userId, await seal(text))
    },
    async matches(userId, text) {
      const { salt, key } = own.get(userId) ?? (await (first ??= seal(initial)))
      return timingSafeEqual(await hash(text, salt), key)
    },
  }
}
