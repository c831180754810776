import { useStoredText } from './use-stored-text'

/**
 * Returns a function that returns whether a user id is that of the signed-in user: another reader may have opened the
 * page by a link. The function also returns true if one of the two ids is unknown, because the server checks each
 * request anyway.
 */
export function useIsMe() {
  const me = useStoredText('userID')
  return (userId: string | undefined): boolean => !userId || !me.value || userId === me.value
}
