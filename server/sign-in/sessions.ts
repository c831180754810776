// Who is signed in: a random token for each sign-in.
import { randomBytes } from 'node:crypto'

export interface Sessions {
  /** a new session's token; earlier ones of the same person stay */
  open(userId: string): string
  userOf(token: string): string | undefined
  /** the same for a session that may have ended */
  ownerOf(token: string): string | undefined
  close(token: string): void
  /** ends all sessions of a person, as after a change of password */
  closeAll(userId: string): void
}

export function createSessions(): Sessions {
  const users = new Map<string, string>()
  const ended = new Map<string, string>()
  const close = (token: string) => {
    const userId = users.get(token)
    if (userId !== undefined) ended.set(token, userId)
    users.delete(token)
  }
  return {
    open(userId) {
      const token = randomBytes(24).toString('base64url')
      users.set(token, userId)
      return token
    },
    userOf: (token) => users.get(token),
    ownerOf: (token) => users.get(token) ?? ended.get(token),
    close,
    closeAll(userId) {
      for (const [token, user] of users) if (user === userId) close(token)
    },
  }
}
