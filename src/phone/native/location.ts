// Where the phone is: the browser's own position, or the one that is set beside the phone.
import { late } from '../late'
import { simulated } from '../sim'

export interface Located {
  /** with its suffix, as "北京市"; absent when the place is unknown */
  city?: string
  lat?: number
  lon?: number
}

const fetchPlaces = late(() => import('./places'))
const longest = 3000

export async function locate(): Promise<Located> {
  if (simulated.location !== undefined) return { ...simulated.location }
  const coordinates = await new Promise<GeolocationCoordinates | undefined>((resolve) => {
    const give = () => resolve(undefined)
    setTimeout(give, longest)
    navigator.geolocation?.getCurrentPosition(({ coords }) => resolve(coords), give, {
      timeout: longest,
      maximumAge: 60_000,
    })
  })
  if (!coordinates) return {}
  const { latitude: lat, longitude: lon } = coordinates
  const { nearestPlace } = await fetchPlaces()
  return { city: nearestPlace(lat, lon).city, lat, lon }
}
