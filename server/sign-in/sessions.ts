import { randomBytes } from 'node:crypto'

/** A store of sessions, explained at `createSessions`. */
export interface Sessions {
  open(userId: string): string
  userOf(token: string): string | undefined
  ownerOf(token: string): string | undefined
  close(token: string): void
  closeAll(userId: string): void
}

/**
 * Creates an empty store of sessions. A session has no time limit: it lasts until `close` or `closeAll` ends it.
 * - `open(userId)` starts a session when a user signs in, and returns its random token. Other sessions of the user
 *   remain.
 * - `userOf(token)` returns the id of the signed-in user, undefined if the session has ended or the token is unknown.
 * - `ownerOf(token)` returns the user's id even after the session has ended, undefined only for an unknown token. Use
 *   it only to recognise the retry of a request that ends the session, such as a change of the password.
 * - `close(token)` ends one session. `closeAll(userId)` ends all sessions of a user.
 */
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
