// What a hotel's page shows of the server's answer, and hands on to the pages that follow.
import type { Business } from '@/shared'
import { PictureSize, PictureType } from '@/shared/codes/hotels'
import type {
  Hotel,
  HotelPictures,
  HotelRoom,
  LowestOffer,
  OfferedHotel,
  PictureTile,
  PricedPlan,
  RatePlan,
} from '@/shared/records/hotel'
import { tones } from '@/shared/tones'
import { toCents } from '@/shared/utils/amounts'
import { scoreText } from './filters'

/** Plans from the cheapest to the dearest; equal ones keep their order. */
export const byPrice = <Plan extends RatePlan>(plans: readonly Plan[] = []): Plan[] =>
  [...plans].sort((one, other) => one.averageRate - other.averageRate)

/** What the supplier tells no price for can't be booked. */
const pricedPlans = ({ ratePlans }: HotelRoom): PricedPlan[] =>
  (ratePlans ?? [])
    .filter(({ averageRate, totalRate }) => averageRate && totalRate)
    .map((plan) => ({ ...plan, nightlyRates: plan.nightlyRates ?? [] }))

function lowestOffer({ averageRate, currentAlloment: left }: RatePlan): LowestOffer {
  const few = left > 0 && left < 5
  return {
    roomPrice: toCents(averageRate),
    allomentDes: left === 0 ? '房间充足' : few ? `仅剩${left}间` : '',
    leftColor: left === 0 ? tones.done : few ? tones.danger : '',
  }
}

export function offeredHotel(hotel: Hotel): OfferedHotel {
  const { detail, images } = hotel
  const cover = images
    ?.find(({ type }) => type === PictureType.outside)
    ?.locations?.find(({ size }) => size === PictureSize.cover)
  return {
    ...hotel,
    detail: {
      ...detail,
      review: { ...detail.review, score: scoreText(detail.review?.score) },
      thumbNailUrl: cover?.value ?? '',
    },
    rooms: (hotel.rooms ?? []).map((room) => ({
      ...room,
      roomDes: room.name,
      ratePlans: byPrice(pricedPlans(room)).map((plan, place) =>
        place ? plan : { ...plan, ...lowestOffer(plan) },
      ),
    })),
  }
}

/** The notices on a booking, in one text; a hotel without rooms has none to book. */
export const noticesOf = ({ rooms: offered, bookingRules }: OfferedHotel): string =>
  offered.length
    ? (bookingRules ?? []).map(({ description }) => description && `${description} `).join('')
    : ''

/** The pictures by their kind. Those of a room share a tile; each of the others has its own. */
export function picturesOf(
  { detail, images, rooms: offered }: OfferedHotel,
  { getImageName, initDevices }: Pick<Business, 'getImageName' | 'initDevices'>,
): HotelPictures {
  const groups: HotelPictures['imgTypes'] = []
  for (const { type, roomId, locations: sizes } of images ?? []) {
    const locations = sizes ?? []
    const cover = locations.findLast(({ size }) => size === PictureSize.small)?.value ?? ''
    const full = locations.findLast(({ size }) => size === PictureSize.full) ?? ''
    let group = groups.find((one) => one.type === type)
    if (!group) groups.push((group = { type, name: getImageName(type) ?? '', count: 0, items: [] }))

    const add = (tile: Partial<PictureTile>) =>
      group.items.push({ roomId: '', count: 0, cover, name: '', devices: [], imgs: [full], ...tile })
    const shown = type === PictureType.room ? (roomId ?? '').split(',').filter(Boolean) : ['']
    group.count += shown.length
    for (const id of shown) {
      const tile = id && group.items.find((one) => one.roomId === id)
      const room = offered.find((one) => one.roomId === id)
      if (tile) {
        tile.count += 1
        tile.imgs.push(full)
      } else if (id)
        add({ roomId: id, count: 1, name: room?.name ?? '', devices: room ? initDevices(room) : [] })
      else add({})
    }
  }
  return { hotelName: detail.hotelName, imgTypes: groups }
}
