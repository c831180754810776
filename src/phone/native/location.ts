// Finds the phone's position: the browser's own, or the simulated one that is set in the panel.
import { lazy } from '../load-order'
import { simulated } from '../sim'

export interface Located {
  /** with its suffix, such as "北京市"; undefined if the position is unknown */
  city?: string
  lat?: number
  lon?: number
}

const fetchPlaces = lazy(() => import('./places'))
const maxWait = 3000

/**
 * The last request for the position failed or took too long. Callers don't wait again until a later request succeeds.
 */
let hasFailed = false

/**
 * Returns the phone's position and the nearest city, or {} if the position is unknown. That takes three seconds at
 * most, and no time if the last request for the position has failed.
 */
export async function locate(): Promise<Located> {
  if (simulated.location !== undefined) return { ...simulated.location }
  const position = requestPosition()
  const coordinates = hasFailed ? undefined : await position
  if (!coordinates) return {}
  const { latitude: lat, longitude: lon } = coordinates
  const places = await fetchPlaces().catch(() => undefined)
  return { city: places?.nearestPlace(lat, lon).city, lat, lon }
}

function requestPosition(): Promise<GeolocationCoordinates | undefined> {
  return new Promise((resolve) => {
    const finish = (coordinates?: GeolocationCoordinates) => {
      clearTimeout(timer)
      hasFailed = !coordinates
      resolve(coordinates)
    }
    const timer = setTimeout(finish, maxWait)
    navigator.geolocation?.getCurrentPosition(
      ({ coords }) => finish(coords),
      () => finish(),
      { timeout: maxWait, maximumAge: 60_000 },
    )
  })
}
