import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared, type CityRecord } from '@/shared'
import type { Area } from '@/shared/records/org'

/** The area of a located place, whose name comes with its suffix or without: "北京市" or "北京". */
export function findArea(areas: Area[], place: string): Area | undefined {
  const short = place.slice(0, -1)
  return (
    areas.findLast(({ areaName }) => areaName === place || areaName === short) ??
    areas.findLast(({ areaName }) => areaName.includes(place)) ??
    areas.findLast(({ areaName }) => areaName.includes(short))
  )
}

/** The city in a page's head: where the phone is, until the user picks another one. */
export function useCurrentCity(onLocated?: (city: CityRecord) => void) {
  const { channel, native, onAppear } = usePhone()
  const { api, utils } = useShared()
  const city = ref({ name: '北京', code: '110100' })
  let isPicked = false

  async function locate() {
    const { city: place = '' } = await native.activity.getLoc()
    if (place.length < 2) return
    const { retCode, data } = await api.ask('areaQuery')
    const area = retCode === '200' && data ? findArea(data, place) : undefined
    if (!area) return
    const { areaName: name, areaCode: code } = area
    if (!isPicked) city.value = { name, code }
    onLocated?.({ cityName: name, cityCode: code })
  }
  void locate()

  // Several pages listen on this channel; the picker answers the one that waits for it.
  let isWaiting = false
  onAppear(() => (isWaiting = false))
  channel('addcity').listen<CityRecord | ''>(({ data }) => {
    if (!isWaiting || !data) return
    isPicked = true
    city.value = { name: data.cityName, code: data.cityCode }
  })
  function onSelectCity() {
    isWaiting = true
    utils.open('components/travel/city-list', { from: '0' })
  }

  return { city, onSelectCity }
}
