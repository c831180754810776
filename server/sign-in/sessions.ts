import { randomBytes } from 'node:crypto'

export interface Sessions {
  /**
   * Starts a session, and returns its random token. The session lasts until `close` or `closeAll` ends it. Other
   * sessions of the user remain.
   */
  open(userId: string): string
  /** Returns the id of the signed-in user, undefined if the session has ended or the token is unknown. */
  userOf(token: string): string | undefined
  /**
   * Returns the user's id even after the session has ended, undefined for an unknown token. Use it only to recognise
   * the retry of a request that ends the session, such as a change of the password.
   */
  ownerOf(token: string): string | undefined
  close(token: string): void
  closeAll(userId: string): void
}

/** Creates `world.sessions`. */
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
