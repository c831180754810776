// Where pictures come from: packaged with the client, from the web, or from the company's own server.
import { takesSession } from '../deployment'
import { whenFree } from '../late'
import { sessionKey, storage } from '../storage'

/** The address of a packaged picture by its file name. */
export type PackagedPicture = (file: string) => string | undefined | Promise<string | undefined>

let packaged: PackagedPicture = () => undefined

export function installPictures(given = packaged): void {
  packaged = given
}

interface Found {
  address: string | Promise<string | undefined>
  /** to be called when the picture is no longer shown */
  end?: () => void
}

export function pictureAddress(source: string | null | undefined): Found {
  if (!source) return { address: '' }
  if (source.startsWith('assets:')) return { address: packaged(source.slice(7)) ?? '' }
  if (/^(data:image\/|blob:)/.test(source)) return { address: source }
  if (!/^https?:\/\//.test(source)) return { address: '' }
  return takesSession(source) ? ownPicture(source) : { address: source }
}

interface Kept {
  users: number
  address: Promise<string | undefined>
}
const kept = new Map<string, Kept>()

/** Fetched with the session in a header, once for as long as it is shown. */
function ownPicture(source: string): Found {
  let picture = kept.get(source)
  if (!picture) kept.set(source, (picture = { users: 0, address: fetchPicture(source) }))
  const { address } = picture
  picture.users++
  return {
    address,
    end() {
      if (--picture.users) return
      kept.delete(source)
      void address.then((made) => made && URL.revokeObjectURL(made))
    },
  }
}

async function fetchPicture(source: string): Promise<string | undefined> {
  await whenFree()
  const token = await storage.read(sessionKey)
  try {
    const response = await fetch(source, {
      priority: 'low',
      headers: { 'x-auth-token': token.data ?? '0' },
      credentials: 'omit',
    })
    const type = response.headers.get('content-type') ?? ''
    return response.ok && type.startsWith('image/') ? URL.createObjectURL(await response.blob()) : undefined
  } catch {
    return undefined
  }
}
