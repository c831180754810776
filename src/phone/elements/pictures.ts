// Finds the address of a picture, which may be bundled with the client, on the web, or on the company's server.
import { isOnApiServer } from '../deployment'
import { afterUrgentLoads } from '../load-order'
import { sessionKey, storage } from '../storage'

/** Returns the address of a bundled picture, by its file name. */
export type PackagedPicture = (file: string) => string | undefined | Promise<string | undefined>

let packaged: PackagedPicture = () => undefined

/** Sets the function that returns the addresses of bundled pictures. */
export function installPictures(source = packaged): void {
  packaged = source
}

interface PictureAddress {
  /** "" or undefined if there is no such picture */
  address: string | Promise<string | undefined>
  /** call it when the picture is no longer shown */
  release?: () => void
}

/**
 * Returns the address with which an `<img>` can show a picture. `source` is "assets:" with the name of a bundled
 * picture, or an address on the web or on the company's server.
 */
export function pictureAddress(source: string | null | undefined): PictureAddress {
  if (!source) return { address: '' }
  if (source.startsWith('assets:')) return { address: packaged(source.slice(7)) ?? '' }
  if (/^(data:image\/|blob:)/.test(source)) return { address: source }
  if (!/^https?:\/\//.test(source)) return { address: '' }
  return isOnApiServer(source) ? serverPicture(source) : { address: source }
}

interface CachedPicture {
  /** how many components show it */
  users: number
  address: Promise<string | undefined>
}
const cache = new Map<string, CachedPicture>()

/**
 * The company's server wants the session token in a header. A picture is loaded only once while it is shown anywhere.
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
  // A picture that couldn't be loaded is requested again when it is next shown, for example when the user enlarges it.
  void picture.address.then((url) => url || removeFromCache(source, picture))
  return picture
}
function removeFromCache(source: string, picture: CachedPicture): void {
  if (cache.get(source) === picture) cache.delete(source)
}

async function fetchPicture(source: string): Promise<string | undefined> {
  await afterUrgentLoads()
  const token = await storage.read(sessionKey)
  try {
    const response = await fetch(source, {
      priority: 'low',
      headers: { 'x-auth-token': token.data ?? '0' },
      credentials: 'omit',
    })
    // The server may not know the type of its files, but a response with text or JSON is an error message.
    const isText = /^text|json/.test(response.headers.get('content-type') ?? '')
    return response.ok && !isText ? URL.createObjectURL(await response.blob()) : undefined
  } catch {
    return undefined
  }
}
