// The search for hotels, and the details of one hotel: its rooms, prices and pictures.
import { lookUp } from '#domain/codes/code'
import {
  AreaType,
  defaultRadius,
  HotelSort,
  Network,
  PictureSize,
  PictureType,
  StayPayment,
} from '#domain/codes/hotels'
import { RetCode } from '#domain/codes/ret-code'
import type { Hotel, HotelRoom, HotelSummary } from '#domain/records/hotel'
import { maxNights } from '#domain/rules/limits'
import type { Clock } from '../clock'
import type { FieldsWith } from '../fields'
import { defineHandlers, type Body } from '../operations'
import { ApiError, apiError, ok, orNotFound } from '../responses'
import { centreOf, cities, cityOf, distance, type Position } from '../seed/cities'
import { guaranteeRules, prepayRules } from './rules'
import { areasOf, findHotel, hotelsOf, lowestRate, nightsOf, planName, ratesOf, tooManyNights } from './stock'
import type { Room, Stay, StockHotel } from './stock'

/**
 * Returns the stay in a request: its `arrivalDate` and `departureDate`. Throws `badRequest` if a date is missing or
 * invalid.
 *
 * Throws an error for the user if the stay begins in the past, has no night, or has more than `maxNights` nights.
 * `code` is the code of this error, by default `refused`. `noNightText` is its text for a stay without a night.
 */
export function readStay(
  clock: Clock,
  body: FieldsWith<'arrivalDate' | 'departureDate'>,
  code?: RetCode,
  noNightText = '离店日期必须晚于入住日期',
): Stay {
  const stay = { arrivalDate: body.day('arrivalDate'), departureDate: body.day('departureDate') }
  if (nightsOf(stay) < 1) throw new ApiError(noNightText, code)
  if (stay.arrivalDate < clock.today()) throw new ApiError('入住日期已过，请重新选择', code)
  if (nightsOf(stay) > maxNights) throw new ApiError(tooManyNights, code)
  return stay
}

/** Returns the address of a picture that `hotelPicture` draws: …/sample/pic/hotel-10101001-outside-7.svg. */
const picture = (origin: string, hotelId: string, scene: string, number: string | number) =>
  `${origin}/sample/pic/hotel-${hotelId}-${scene}-${number}.svg`

interface Found {
  hotel: StockHotel
  lowRate: number
  /** the distance from the phone, undefined if unknown */
  metres?: number
}

function search(body: Body<'hotelSearch'>, stay: Stay): Found[] {
  const city = cityOf(body.text('cityId'))
  if (!city) return []
  const text = body.text('queryText').trim()
  const stars = body.text('starRate').split(',').filter(Boolean)
  const facilities = body.text('facilities').split(',').filter(Boolean)
  const paymentType = body.code('paymentType', StayPayment)
  const [low, high] = [body.number('lowRate') ?? 0, body.number('highRate') ?? Infinity]
  const idFilters: [
    field: 'brandId' | 'groupId' | 'businessZoneId' | 'districtId',
    value: (hotel: StockHotel) => string,
  ][] = [
    ['brandId', ({ brandId }) => brandId],
    ['groupId', ({ groupId }) => groupId],
    ['businessZoneId', ({ zone }) => zone.id],
    ['districtId', ({ district }) => district.id],
  ]
  const ids = idFilters.map(([field, value]) => ({ id: body.text(field), value })).filter(({ id }) => id)

  const { here, radius } = positionIn(body)
  // The radius is measured from the phone. Ignore it if the phone is more than 60 km away from the city.
  const isNear = here && distance(here, centreOf(city)) <= 60_000

  return hotelsOf(city)
    .map((hotel) => ({
      hotel,
      lowRate: lowestRate(hotel, stay),
      metres: here && hotel.position && distance(here, hotel.position),
    }))
    .filter(
      ({ hotel, lowRate, metres }) =>
        (!text ||
          [hotel.name, hotel.address].some((part) => part.includes(text)) ||
          hotel.brandName === text) &&
        (!stars.length || stars.includes(hotel.starRate || hotel.elongRecommend)) &&
        facilities.every((code) => hotel.facilities.includes(code)) &&
        (!paymentType ||
          hotel.rooms.some(({ plans }) => plans.some((plan) => plan.paymentType === paymentType))) &&
        ids.every(({ id, value }) => value(hotel) === id) &&
        lowRate >= low &&
        lowRate <= high &&
        (!isNear || !radius || (metres !== undefined && metres <= radius)),
    )
}

/** Returns the phone's position, undefined if unknown, and the radius of the search in metres, 0 if unlimited. */
function positionIn(body: Body<'hotelSearch'>): { here?: Position; radius: number } {
  const position = body.record('position')
  const [latitude, longitude] = [position.number('latitude') ?? 0, position.number('longitude') ?? 0]
  const here = latitude || longitude ? { latitude, longitude } : undefined
  const radius = position.number('radius') ?? 0
  return { here, radius: radius === defaultRadius ? 0 : radius }
}

const sortings: Record<HotelSort, (a: Found, b: Found) => number> = {
  [HotelSort.cheapest]: (a, b) => a.lowRate - b.lowRate,
  [HotelSort.dearest]: (a, b) => b.lowRate - a.lowRate,
  // If both distances are unknown, Infinity - Infinity is NaN. `|| 0` then sorts the two hotels as equal.
  [HotelSort.nearest]: (a, b) => (a.metres ?? Infinity) - (b.metres ?? Infinity) || 0,
}

function toHotelRoom(origin: string, hotel: StockHotel, room: Room, index: number, stay: Stay): HotelRoom {
  const roomTypeId = `RT${room.roomId}`
  return {
    roomId: room.roomId,
    roomTypeId,
    name: room.name,
    imageUrl: picture(origin, hotel.hotelId, 'room', room.roomId),
    area: 25 + 10 * index,
    bedType: room.bed,
    hasWindow: index !== 1,
    broadnet: index === 1 ? Network.freeCable : Network.freeWifi,
    floor: ['3-8', '5-12', '15-18'][index]!,
    capcity: 2,
    hasTV: true,
    hasBlower: true,
    hasSafeBox: index > 0,
    hasFridge: index > 0,
    hasBottleWater: true,
    hasMicrowave: false,
    hasBathtub: index === 2,
    ratePlans: room.plans.map((plan) => ({
      ratePlanId: plan.ratePlanId,
      ratePlanName: planName(plan),
      roomTypeId,
      hotelCode: `HC${hotel.hotelId}`,
      customerType: 'All',
      currencyCode: 'RMB',
      paymentType: plan.paymentType,
      ...ratesOf(plan, stay),
      currentAlloment: room.roomsLeft,
      guaranteeRuleIds: plan.rule.startsWith('G') ? plan.rule : '',
      prepayRuleIds: plan.rule.startsWith('Y') ? plan.rule : '',
    })),
  }
}

function images(origin: string, { hotelId, missing }: StockHotel): Hotel['images'] {
  const image = (type: PictureType, name: string, roomId?: string): NonNullable<Hotel['images']>[number] => ({
    type,
    roomId,
    locations: Object.values(PictureSize).map((size) => ({
      size,
      value: picture(origin, hotelId, name, size),
    })),
  })
  return [
    ...(missing === 'cover' ? [] : [image(PictureType.outside, 'outside')]),
    image(PictureType.lobby, 'lobby'),
    image(PictureType.restaurant, 'restaurant'),
    image(PictureType.room, 'room', '0001,0002'),
    image(PictureType.room, 'bathroom'),
  ]
}

export const hotels = defineHandlers(({ clock }) => ({
  hotelCityQueryAll: () =>
    ok(
      cities.map(({ hotelCode, name, letter }) => ({
        cityCode: hotelCode,
        cityName: name,
        cityNamePinyin: letter,
      })),
    ),

  hotelDistrict({ body }) {
    const city = cityOf(body.text('cityCode'))
    return ok(
      city ? areasOf(city, body.code('districtsType', AreaType) === AreaType.district ? 'D' : 'Z') : [],
    )
  },

  hotelSearch({ body, origin }) {
    // With the code `notFound`, the client shows the error's text in place of the list.
    const stay = readStay(clock, body, RetCode.notFound)
    const found = search(body, stay)
    const sorting = lookUp(sortings, body.text('sort'))
    if (sorting) found.sort(sorting)
    const page = body.number('pageIndex') ?? 1
    if (!Number.isInteger(page) || page < 1) throw apiError('badRequest')
    const items = found.slice((page - 1) * 10, page * 10).map(({ hotel, lowRate, metres }): HotelSummary => ({
      hotelId: hotel.hotelId,
      hotelName: hotel.name,
      thumbNailUrl: picture(origin, hotel.hotelId, 'outside', PictureSize.cover),
      lowRate,
      starRate: hotel.starRate,
      elongRecommend: hotel.elongRecommend,
      review: { score: hotel.score },
      distance: metres === undefined ? '0' : metres.toFixed(1),
      businessZoneName: hotel.zone.name,
    }))
    return ok({ totalCount: found.length, items })
  },

  hotelDetail({ body, origin }) {
    const stay = readStay(clock, body)
    const hotel = orNotFound(findHotel(body.text('hotelIds')))
    const rooms = hotel.missing === 'rooms' ? [] : hotel.rooms
    return ok([
      {
        hotelId: hotel.hotelId,
        detail: {
          hotelName: hotel.name,
          address: hotel.address,
          businessZoneName: hotel.zone.name,
          review: { score: hotel.score },
          thumbNailUrl: picture(origin, hotel.hotelId, 'outside', PictureSize.cover),
        },
        images: images(origin, hotel),
        bookingRules: [
          { description: '入住时间14:00以后，离店时间12:00以前。' },
          { description: '入住时须出示本人有效身份证件。' },
        ],
        valueAdds: [],
        drrRules: [],
        gifts: [],
        rooms: rooms.map((room, index) => toHotelRoom(origin, hotel, room, index, stay)),
        guaranteeRules: guaranteeRules(stay.arrivalDate),
        prepayRules: prepayRules(stay.arrivalDate),
      },
    ])
  },

  hotelDetailXML({ body }) {
    const hotel = orNotFound(findHotel(body.text('hotelId')))
    const { name, address, phone, position, missing } = hotel
    const introduction = `${name}位于${hotel.zone.name}，交通便利。客房宽敞明亮，配有舒适的床品和独立的办公区，适合商务出行。`
    return ok({
      name,
      address,
      phone: phone || undefined,
      establishmentDate: '2015-06',
      renovationDate: '2021-03',
      roomTotalAmount: 120,
      introEditor: missing === 'introduction' ? '' : introduction,
      features: '闹中取静，步行可达地铁站。',
      facilitiesV2:
        missing === 'facilities'
          ? undefined
          : {
              serviceAmenities: '10,24,205',
              generalAmenities: '17,22,110',
              recreationAmenities: '27',
            },
      googleLon: position ? position.longitude.toFixed(4) : '',
      googleLat: position ? position.latitude.toFixed(4) : '',
    })
  },
}))
