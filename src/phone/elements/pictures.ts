import { isOnApiServer } from '../deployment'
import { setup } from '../setup'
import { sessionKey, storage } from '../storage'

interface PictureAddress {
  /**
   * the address for the `src` of an `<img>`. It is "" or undefined if there is no such picture, or if it can't be
   * loaded from the company's API server. Pictures on other servers aren't checked.
   */
  address: string | Promise<string | undefined>
  /** Call this function, if there is one, when the picture is no longer shown. */
  release?: () => void
}

/**
 * Finds the address of a picture. `source` is one of these:
 * - "assets:" with the file name of a bundled picture, such as "assets:top-back.png";
 * - the full address of a picture: `https://…`, `data:image/…` or `blob:…`.
 */
export function pictureAddress(source: string | null | undefined): PictureAddress {
  if (!source) return { address: '' }
  if (source.startsWith('assets:')) return { address: setup.picture?.(source.slice(7)) ?? '' }
  if (/^(data:image\/|blob:)/.test(source)) return { address: source }
  if (!/^https?:\/\//.test(source)) return { address: '' }
  return isOnApiServer(source) ? serverPicture(source) : { address: source }
}

interface CachedPicture {
  /** how many components show the picture */
  users: number
  address: Promise<string | undefined>
}
const cache = new Map<string, CachedPicture>()

/**
 * Loads a picture from the company's API server. The server requires the session token in a header, which an `<img>`
 * can't send, so this function requests the picture itself. Components that show the same picture share one request.
 */
function serverPicture(source: string): PictureAddress {
  const picture = cache.get(source) ?? addToCache(source)
  const { address } = picture
  picture.users++
  return {
    address,
    release() {
      if (--picture.users) return
      removeFromCache(source, picture)
      void address.then((url) => url && URL.revokeObjectURL(url))
    },
  }
}

function addToCache(source: string): CachedPicture {
  const picture: CachedPicture = { users: 0, address: fetchPicture(source) }
  cache.set(source, picture)
  // Forget a picture that couldn't be loaded, so that it is requested again when it is next shown.
  void picture.address.then((url) => url || removeFromCache(source, picture))
  return picture
}
function removeFromCache(source: string, picture: CachedPicture): void {
  if (cache.get(source) === picture) cache.delete(source)
}

async function fetchPicture(source: string): Promise<string | undefined> {
  const token = await storage.read(sessionKey)
  try {
    // Follow redirects, because the server may keep its pictures in a file storage on another origin. The browser sends
    // the token there only if the storage allows this header.
    const response = await fetch(source, {
      priority: 'low',
      headers: { 'x-auth-token': token.data ?? '0' },
      credentials: 'omit',
    })
    // A text or JSON is an error message. Accept every other type, because the server may not know the type of a
    // picture.
    const isText = /^text|json/.test(response.headers.get('content-type') ?? '')
    return response.ok && !isText ? URL.createObjectURL(await response.blob()) : undefined
  } catch {
    return undefined
  }
}
