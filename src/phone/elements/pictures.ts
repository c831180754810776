// Where pictures come from: packaged with the client, from the web, or from the company's own server.
import { takesSession } from '../deployment'
import { afterUrgentLoads } from '../load-order'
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
  const picture = kept.get(source) ?? keep(source)
  const { address } = picture
  picture.users++
  return {
    address,
    end() {
      if (--picture.users) return
      forget(source, picture)
      void address.then((made) => made && URL.revokeObjectURL(made))
    },
  }
}

function keep(source: string): Kept {
  const picture: Kept = { users: 0, address: fetchPicture(source) }
  kept.set(source, picture)
  // One that was lost is asked for anew by whoever shows it next, as where somebody opens it large.
  void picture.address.then((made) => made || forget(source, picture))
  return picture
}
function forget(source: string, picture: Kept): void {
  if (kept.get(source) === picture) kept.delete(source)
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
    // A file service may not know what its files are; what can be read tells a failure.
    const isText = /^text|json/.test(response.headers.get('content-type') ?? '')
    return response.ok && !isText ? URL.createObjectURL(await response.blob()) : undefined
  } catch {
    return undefined
  }
}
