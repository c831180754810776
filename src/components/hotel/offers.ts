// Converts the server's data about a hotel for the hotel's page, and for the pages that open from it.
import { toTwoDecimals } from '#domain/amounts'
import { PictureSize, PictureType } from '#domain/codes/hotels'
import type { Hotel, HotelRoom, PricedPlan, RatePlan } from '#domain/records/hotel'
import type { HotelPictures, LowestOffer, OfferedHotel, PictureTile } from '@/between-pages/hotels'
import type { Business } from '@/shared'
import { tones } from '@/shared/tones'
import { scoreText } from './filters'

/** The option `options` of the request `hotelDetail`, which loads a hotel with its rooms, prices and rules. */
export const hotelParts = '1,2,4'

/** Returns the plans sorted by price, cheapest first. */
export const sortedByPrice = <Plan extends RatePlan>(plans: readonly Plan[] = []): Plan[] =>
  [...plans].sort((one, other) => one.averageRate - other.averageRate)

/** Returns the plans that have a price: others can't be booked. */
const pricedPlans = ({ ratePlans }: HotelRoom): PricedPlan[] =>
  (ratePlans ?? [])
    .filter(({ averageRate, totalRate }) => averageRate && totalRate)
    .map((plan) => ({ ...plan, nightlyRates: plan.nightlyRates ?? [] }))

function lowestOffer({ averageRate, currentAlloment: left }: RatePlan): LowestOffer {
  const few = left > 0 && left < 5
  return {
    roomPrice: toTwoDecimals(averageRate),
    allomentDes: left === 0 ? '房间充足' : few ? `仅剩${left}间` : '',
    leftColor: left === 0 ? tones.done : few ? tones.danger : '',
  }
}

/**
 * Converts a hotel from the server for the hotel pages. Each room keeps only the rate plans that have a price, cheapest
 * first: a room can have none. A room's cheapest plan gets the texts of `LowestOffer`.
 */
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
      ratePlans: sortedByPrice(pricedPlans(room)).map((plan, index) =>
        index ? plan : { ...plan, ...lowestOffer(plan) },
      ),
    })),
  }
}

/**
 * Returns the hotel with only one of its rooms and without its pictures, to store it for the next page. A large hotel
 * would fill half of the phone's storage.
 */
export const withOneRoom = <Offered extends OfferedHotel>(hotel: Offered, roomId: string): Offered => ({
  ...hotel,
  images: [],
  rooms: hotel.rooms.filter((room) => room.roomId === roomId),
})

/** Returns the hotel's notices for its guests as one text; "" if the hotel has no rooms to book. */
export const noticesOf = ({ rooms, bookingRules }: OfferedHotel): string =>
  rooms.length ? (bookingRules ?? []).map(({ description }) => description && `${description} `).join('') : ''

/** Returns the data of the page `hotel-image`. Leaves out pictures of the type `room` without a `roomId`. */
export function picturesOf(
  { detail, images, rooms }: OfferedHotel,
  { getImageName, initDevices }: Pick<Business, 'getImageName' | 'initDevices'>,
): HotelPictures {
  const groups: HotelPictures['imgTypes'] = []
  for (const { type, roomId, locations: sizes } of images ?? []) {
    const locations = sizes ?? []
    const cover = locations.findLast(({ size }) => size === PictureSize.small)?.value ?? ''
    const full = locations.findLast(({ size }) => size === PictureSize.full) ?? ''
    let group = groups.find((one) => one.type === type)
    if (!group) groups.push((group = { type, name: getImageName(type) ?? '其他', count: 0, items: [] }))

    const add = (tile: Partial<PictureTile>) =>
      group.items.push({ roomId: '', count: 0, cover, name: '', devices: [], imgs: [full], ...tile })
    const roomIds = type === PictureType.room ? (roomId ?? '').split(',').filter(Boolean) : ['']
    group.count += roomIds.length
    for (const id of roomIds) {
      const tile = id && group.items.find((one) => one.roomId === id)
      const room = rooms.find((one) => one.roomId === id)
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
