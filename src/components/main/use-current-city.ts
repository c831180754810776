import { ref } from 'vue'
import { usePhone } from '@/phone'
import type { CityRecord } from '#domain/records/shared'
import { CityFor } from '@/between-pages/codes'
import { useRequestWithRetry } from '@/composables/data/use-request-with-retry'
import { usePageResult } from '@/composables/forms/use-page-result'
import { useShared } from '@/shared'
import { cityAt } from '@/widgets/cities/cities'

/**
 * Locates the phone, and returns the city for the header of a tab of the home page. `onLocated` runs once with the
 * phone's city, even if the user has picked another one. It doesn't run if the phone can't be located, or if the server
 * doesn't list its city.
 */
export function useCurrentCity(onLocated?: (city: CityRecord) => void) {
  const phone = usePhone()
  const { utils } = useShared()
  const request = useRequestWithRetry()
  const city = ref({ name: '北京', code: '110100' })
  let isPicked = false

  async function locate() {
    const { city: place = '' } = await phone.native.activity.getLoc()
    if (place.length < 2) return
    const { data: areas = [] } = await request('areaQuery')
    // Reverse the list: `cityAt` returns the first city that matches, but the home page shows the last one.
    const cities = areas
      .flatMap(({ areaName, areaCode }) => (areaName ? { cityName: areaName, cityCode: areaCode } : []))
      .reverse()
    const found = cityAt(cities, place)
    if (!found) return
    if (!isPicked) city.value = { name: found.cityName, code: found.cityCode }
    onLocated?.(found)
  }
  void locate()

  function pick({ cityName, cityCode }: CityRecord) {
    isPicked = true
    city.value = { name: cityName, code: cityCode }
  }
  const otherTabs = phone.channel('homeCity')
  otherTabs.listen(({ data }) => pick(data))
  usePageResult('addcity', 'components/travel/city-list', (picked) => {
    pick(picked)
    otherTabs.post(picked)
  })

  return {
    /**
     * at first 北京, then the city where the phone is. If the user picks a city, all tabs show the picked city until the
     * client is started again.
     */
    city,
    /** Opens the city picker. */
    onSelectCity: () => utils.open('components/travel/city-list', { from: CityFor.start }),
  }
}
