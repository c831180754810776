// The hotel search: its dates, the requests for its filters, and how hotels are shown.
import { expect, test } from 'vitest'
import { PictureType } from '#domain/codes/hotels'
import type { Hotel } from '#domain/records/hotel'
import type { HotelSearch } from '@/between-pages/hotels'
import { letterGroups } from '@/widgets/people/letter-groups'
import {
  distanceText,
  hotelQuery,
  initialFilters,
  withFilter,
  withPlace,
  withSort,
  type AppliedFilters,
} from '../../src/components/hotel/filters'
import { noticesOf, offeredHotel, picturesOf } from '../../src/components/hotel/offers'
import { choiceOf, priceText, starsOf, withoutPastDays } from '../../src/components/hotel/search-form'

test.for([
  ['2024-05-18', '2024-05-19', '2024-05-20', '2024-05-21'],
  ['2024-05-19', '2024-05-23', '2024-05-20', '2024-05-23'],
  ['2024-05-22', '2024-05-24', '2024-05-22', '2024-05-24'],
  ['2024-05-20', '2024-05-21', '2024-05-20', '2024-05-21'],
])('on 05-20 a stored stay from %s to %s becomes one from %s to %s', ([start, end, from, to]) => {
  const utils = { getCurrentDate: () => '2024-05-20', getTomorrow: () => '2024-05-21' }
  const days = withoutPastDays({ arrivalDate: start!, departureDate: end! }, utils)
  expect(days).toEqual({ arrivalDate: from, departureDate: to })
})

const search: HotelSearch = {
  arrivalDate: '2024-05-20',
  departureDate: '2024-05-22',
  queryText: '关键字/酒店/地址',
  cityId: '0101',
  invoiceMode: 'Hotel',
  starRate: '',
  label: '价格/星级',
  pageIndex: 1,
  pageSize: 10,
  city: '北京',
}

test('stars and prices are the same in the form, in the list and back in the form', () => {
  const chosen = { filter: '3,5,', label: '三星,五星,', low: '300', high: 99_999_999, ol: '300', oh: '' }
  const stars = { starRate: '3,5', label: '三星,五星', lowRate: '300', highRate: 99_999_999 }
  expect(starsOf(chosen)).toEqual(stars)
  expect(starsOf(choiceOf({ ...search, ...stars }))).toEqual(stars)
  for (const none of [{}, choiceOf(search)])
    expect(starsOf(none)).toEqual({
      starRate: '',
      label: '价格/星级',
      lowRate: undefined,
      highRate: undefined,
    })
  expect([
    priceText(stars),
    priceText({ lowRate: '0', highRate: 500 }),
    priceText({ lowRate: '300', highRate: 500 }),
    priceText(search),
  ]).toEqual(['￥300以上', '￥500以下', '￥300-500', ''])
})

const here = { lat: 39.92, lon: 116.46 }
const around = (radius: number) => ({ latitude: 39.92, longitude: 116.46, radius })
const place = { dis: '', zone: '', district: '', selected: false } as const
const sort = (type: 0 | 1 | 3) => ({ filter: { label: '', type }, clear: false })

test.for<[string, (now: AppliedFilters) => AppliedFilters, object]>([
  ['no filters', (now) => now, { position: around(20_000) }],
  [
    'brand, facilities and payment',
    (now) => withFilter(now, { f: '1,13,', t: '', p: 'Prepay', b: '32', g: '', selected: true }),
    { facilities: '1,13', paymentType: 'Prepay', brandId: '32', position: around(20_000) },
  ],
  [
    'a distance, a zone and a district',
    (now) => withPlace(now, { dis: 1000, zone: 'Z', district: 'D', selected: true }),
    { businessZoneId: 'Z', districtId: 'D', position: around(1000) },
  ],
  ['any place', (now) => withPlace(now, place), {}],
  ['the cheapest first', (now) => withSort(now, sort(0)), { sort: 'RateAsc' }],
  [
    'the dearest first within a distance',
    (now) => withSort(withPlace(now, { ...place, dis: 3000 }), sort(1)),
    { sort: 'RateDesc', position: around(3000) },
  ],
  [
    'the nearest first at any place',
    (now) => withPlace(withSort(now, sort(3)), place),
    { sort: 'DistanceAsc', position: around(20_000) },
  ],
  [
    'a sort order that was cleared',
    (now) => withSort(withSort(now, sort(0)), { filter: null, clear: true }),
    {},
  ],
])('the request for %s', ([, applyFilters, sent]) => {
  const { arrivalDate, departureDate, cityId } = search
  const always = { arrivalDate, departureDate, cityId, invoiceMode: 'Hotel', pageSize: 10 }
  const query = hotelQuery(search, applyFilters(initialFilters), here, 2)
  // JSON drops the undefined fields, which aren't sent either.
  expect(JSON.parse(JSON.stringify(query))).toEqual({
    ...always,
    queryText: '',
    starRate: '',
    pageIndex: 2,
    ...sent,
  })
})

test('confirming the sort sheet without a choice changes nothing', () =>
  expect(withSort(initialFilters, { filter: null, clear: false })).toBe(initialFilters))

test('distances', () =>
  expect(['0', undefined, '523.9', 999.9, 1000, 1234, 1250, 10_000].map(distanceText)).toEqual([
    '',
    '',
    '523m',
    '999m',
    '1.0km',
    '1.2km',
    '1.3km',
    '10.0km',
  ]))

const plan = (averageRate: number, currentAlloment: number) => ({
  averageRate,
  totalRate: averageRate,
  currentAlloment,
})
const hotel = {
  detail: { hotelName: '示例酒店', review: { score: '4.8分' } },
  bookingRules: [{ description: '甲' }, { description: '' }, { description: '乙' }],
  rooms: [
    { roomId: 'a', name: '大床房', ratePlans: [plan(520, 9), plan(399, 3), plan(450, 0)] },
    { roomId: 'b', name: '双床房', ratePlans: [plan(300, 0)] },
    { roomId: 'c', name: '套房', ratePlans: [plan(900, 12)] },
    { roomId: 'd', name: '没有价格', ratePlans: [] },
  ],
} as unknown as Hotel

test('a room shows its cheapest plan, and how many rooms are left', () => {
  const { rooms } = offeredHotel(hotel)
  const offers = rooms.map(({ ratePlans: [first] }) => first && [first.roomPrice, first.allomentDes])
  expect(offers).toEqual([['399.00', '仅剩3间'], ['300.00', '房间充足'], ['900.00', ''], undefined])
  expect(rooms[0]!.ratePlans.map(({ averageRate }) => averageRate)).toEqual([399, 450, 520])
  expect([noticesOf(offeredHotel(hotel)), noticesOf(offeredHotel({ ...hotel, rooms: [] }))]).toEqual([
    '甲 乙 ',
    '',
  ])
})

test('data that a supplier leaves out hides nothing else', () => {
  const { rooms, images } = offeredHotel({
    ...hotel,
    images: [{ type: 5, locations: null }],
    rooms: [
      { roomId: 'a', ratePlans: null },
      {
        roomId: 'b',
        ratePlans: [
          { ...plan(300, 0), averageRate: null },
          { ...plan(399, 3), nightlyRates: null },
        ],
      },
    ],
  } as unknown as Hotel)
  expect(rooms.map(({ ratePlans }) => ratePlans.map(({ roomPrice }) => roomPrice))).toEqual([[], ['399.00']])
  const offered = { ...offeredHotel(hotel), images }
  expect(picturesOf(offered, { getImageName: String, initDevices: () => [] }).imgTypes[0]!.count).toBe(1)
  const cities = [{ letter: null }, { letter: 'B' }, {}] as { letter?: string }[]
  expect(letterGroups(cities, ({ letter }) => letter).map(({ items }) => items.length)).toEqual([2, 1])
})

test('the pictures of a room share a tile, all others have their own', () => {
  const image = (type: PictureType, name: string, roomId?: string) => ({
    type,
    roomId,
    locations: ([1, 3, 7] as const).map((size) => ({ size, value: `${name}${size}` })),
  })
  const images = [
    image(8, 'lost'),
    { type: PictureType.outside, locations: [{ size: 3 as const, value: 'small' }] },
    image(5, 'front'),
    image(8, 'bed', 'a,,b'),
    image(8, 'bath', 'a'),
    image(8, 'view', 'unknown'),
  ]
  const offered = offeredHotel({ ...hotel, images })
  expect(offered.detail.thumbNailUrl, 'only the first picture from outside can be the cover').toBe('')
  const { imgTypes } = picturesOf(offered, {
    getImageName: (kind: unknown) => `${kind}`,
    initDevices: () => [{ src: '', text: '有窗' }],
  })
  const tiles = imgTypes.map(({ name, count, items }) => [
    name,
    count,
    items.map((tile) => [
      tile.name,
      tile.count,
      tile.cover,
      tile.devices.length,
      tile.imgs.map((large) => large && large.value),
    ]),
  ])
  expect(tiles).toEqual([
    [
      '8',
      4,
      [
        ['大床房', 2, 'bed3', 1, ['bed7', 'bath7']],
        ['双床房', 1, 'bed3', 1, ['bed7']],
        ['', 1, 'view3', 0, ['view7']],
      ],
    ],
    [
      '5',
      2,
      [
        ['', 0, 'small', 0, ['']],
        ['', 0, 'front3', 0, ['front7']],
      ],
    ],
  ])
})
