import { ref, watch } from 'vue'
import { usePhone } from '@/phone'
import type { CityRecord } from '#domain/records/shared'
import { CityFor } from '@/between-pages/codes'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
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
  const city = ref({ name: '北京', code: '110100' })
  let isPicked = false

  const place = ref<string>()
  void phone.native.activity.getLoc().then((found) => (place.value = found.city))
  const areas = useSecondaryData(
    () => place.value,
    (_, request) => request('areaQuery'),
  )
  watch(areas, (all = []) => {
    // Reverse the list: `cityAt` returns the first city that matches, but the home page shows the last one.
    const cities = all
      .flatMap(({ areaName, areaCode }) => (areaName ? { cityName: areaName, cityCode: areaCode } : []))
      .reverse()
    const found = cityAt(cities, place.value)
    if (!found) return
    if (!isPicked) city.value = { name: found.cityName, code: found.cityCode }
    onLocated?.(found)
  })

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
