// The sessions of signed-in users. Each sign-in gets a random token.
import { randomBytes } from 'node:crypto'

export interface Sessions {
  /** Starts a session and returns its token. Other sessions of the user remain. */
  open(userId: string): string
  /** Returns the id of the signed-in user, undefined for an unknown token and after the session has ended. */
  userOf(token: string): string | undefined
  /**
   * Returns the user's id, also after the session has ended, undefined for an unknown token. The retry of a request
   * that ends the session, such as a change of the password, needs this id.
   */
  ownerOf(token: string): string | undefined
  close(token: string): void
  /** Ends all sessions of a user, for example after a change of the password. */
  closeAll(userId: string): void
}

/**
 * Creates an empty store of sessions:
 * - `open(userId)` starts a session and returns its token.
 * - `userOf(token)` returns the id of the signed-in user, undefined if the session has ended or the token is unknown.
 * - `ownerOf(token)` does the same, but returns the id even after the session has ended.
 * - `close(token)` ends one session, and `closeAll(userId)` all sessions of a user.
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
