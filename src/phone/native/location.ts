// Finds the phone's position: the browser's own, or the simulated one that is set in the panel.
import { simulated } from '../sim'

export interface Located {
  /** the full name of the nearest city, such as "北京市" */
  city?: string
  lat?: number
  lon?: number
}

const maxWait = 3000

let lastRequestFailed = false

/**
 * Implements `activity.getLoc`. After a failure, calls don't wait: they resolve to {} and search again in the
 * background, until a search succeeds.
 */
export async function locate(): Promise<Located> {
  if (simulated.location !== undefined) return { ...simulated.location }
  const position = requestPosition()
  const coordinates = lastRequestFailed ? undefined : await position
  if (!coordinates) return {}
  const { latitude: lat, longitude: lon } = coordinates
  const places = await import('#domain/rules/places').catch(() => undefined)
  if (!places) return { lat, lon }
  const city = places.nearestPlace(lat, lon)?.city
  // Without a city nearby, leave out the position too: no hotel or restaurant is near it.
  return city ? { city, lat, lon } : {}
}

function requestPosition(): Promise<GeolocationCoordinates | undefined> {
  return new Promise((resolve) => {
    const finish = (coordinates?: GeolocationCoordinates) => {
      clearTimeout(timer)
      lastRequestFailed = !coordinates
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
