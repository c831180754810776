// Where the phone is: the browser's own position, or the one that is set beside the phone.
import { lazy } from '../load-order'
import { simulated } from '../sim'

export interface Located {
  /** with its suffix, as "北京市"; absent when the place is unknown */
  city?: string
  lat?: number
  lon?: number
}

const fetchPlaces = lazy(() => import('./places'))
const longest = 3000

/** The phone didn't tell its place the last time: nobody waits for it again, until it has told it meanwhile. */
let isSilent = false

export async function locate(): Promise<Located> {
  if (simulated.location !== undefined) return { ...simulated.location }
  const asked = askPhone()
  const coordinates = isSilent ? undefined : await asked
  if (!coordinates) return {}
  const { latitude: lat, longitude: lon } = coordinates
  const places = await fetchPlaces().catch(() => undefined)
  return { city: places?.nearestPlace(lat, lon).city, lat, lon }
}

function askPhone(): Promise<GeolocationCoordinates | undefined> {
  return new Promise((resolve) => {
    const hear = (coordinates?: GeolocationCoordinates) => {
      clearTimeout(timer)
      isSilent = !coordinates
      resolve(coordinates)
    }
    const timer = setTimeout(hear, longest)
    navigator.geolocation?.getCurrentPosition(
      ({ coords }) => hear(coords),
      () => hear(),
      { timeout: longest, maximumAge: 60_000 },
    )
  })
}
