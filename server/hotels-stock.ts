// The hotels of a city. They are computed, never stored: the same city and number give the same hotel at every question.
import { getBrandIds } from '../src/shared/brand'
import type { NightlyRate, RatePlan } from '../src/shared/records/hotel'
import { sum } from './answers'
import { addDays, daysBetween, momentOf } from './clock'
import type { City } from './world/cities'
import { centreOf, cityOf, type Position } from './world/large-cities'

export interface Area {
  id: string
  name: string
}

export interface Plan {
  ratePlanId: string
  /** of a usual night */
  price: number
  paymentType: RatePlan['paymentType']
  /** the id of its one rule, if it has one */
  rule: string
}

export interface Room {
  roomId: string
  name: string
  /** 0 is plenty */
  left: number
  plans: Plan[]
}

export interface StockHotel {
  hotelId: string
  city: City
  name: string
  address: string
  zone: Area
  district: Area
  phone: string
  starRate: string
  elongRecommend: string
  groupId: string
  brandId: string
  /** the brand's name */
  brand: string
  facilities: string[]
  score: string
  position?: Position
  rooms: Room[]
}

export interface Stay {
  arrivalDate: string
  departureDate: string
}

const words = ['晨星', '青禾', '云栖', '海棠', '松果']
const zoneNames = ['市中心', '火车站', '机场周边', '大学城', '高新区']
const districtNames = ['东城', '西城', '南城', '北城', '新城']
const ofBeijing = {
  zones: ['国贸地区', '中关村', '王府井', '望京', '首都机场'],
  districts: ['朝阳区', '海淀区', '东城区', '西城区', '丰台区'],
}
const brands = getBrandIds()
  .flatMap(({ List }) => List)
  .filter(({ BrandId }) => BrandId.length)

export function areasOf({ name, hotelCode }: City, kind: 'Z' | 'D'): Area[] {
  const [zones, districts] =
    name === '北京' ? [ofBeijing.zones, ofBeijing.districts] : [zoneNames, districtNames]
  return (kind === 'Z' ? zones : districts).map((name, index) => ({
    id: `${hotelCode}${kind}${index + 1}`,
    name,
  }))
}

/** Three pages and a half-empty one, two full pages, none, and a handful everywhere else. */
const counts: Record<string, number> = { 北京: 25, 上海: 20, 自贡: 0 }

/** Plans of a room, each dearer than the one before; an entry names the rule. */
const plansOf = (room: number, first: number, step: number, rules: string[]): Plan[] =>
  rules.map((rule, index) => ({
    ratePlanId: `P00${room - 1}${index + 1}`,
    price: first + step * index,
    paymentType: rule.startsWith('Y') || rule === 'prepaid' ? 'Prepay' : 'SelfPay',
    rule: rule === 'prepaid' ? '' : rule,
  }))

/** The first hotel of 北京 has a plan for every kind of rule. */
const showcase = (): Room[] => [
  {
    roomId: '0001',
    name: '高级大床房',
    left: 0,
    plans: plansOf(1, 399, 20, ['', 'G1', 'G2', 'G3', 'G4', 'G5']),
  },
  { roomId: '0002', name: '豪华双床房', left: 3, plans: plansOf(2, 450, 20, ['G6', 'G7', 'G8']) },
  {
    roomId: '0003',
    name: '行政套房',
    left: 12,
    plans: plansOf(3, 620, 20, ['prepaid', 'Y1', 'Y2', 'Y3', 'Y4', 'Y5']),
  },
]

function ordinaryRooms(base: number): Room[] {
  const plans = (room: number, price: number) =>
    plansOf(room, price, 0, ['', 'G1', 'Y1']).map((plan, index) => ({
      ...plan,
      price: price + [0, 10, 30][index],
    }))
  return [
    { roomId: '0001', name: '标准间', left: 0, plans: plans(1, base) },
    { roomId: '0002', name: '商务大床房', left: 0, plans: plans(2, base + 80) },
  ]
}

function hotel(city: City, i: number): StockHotel {
  const base = 188 + 60 * (i % 11)
  const stars = base < 250 ? '' : base < 400 ? '3' : base < 600 ? '4' : '5'
  const zone = areasOf(city, 'Z')[i % 5]
  const district = areasOf(city, 'D')[i % 5]
  const brand = brands[(i - 1) % brands.length]
  const centre = centreOf(city)
  const hotelId = `1${city.hotelCode}${String(i).padStart(3, '0')}`
  const usual: StockHotel = {
    hotelId,
    city,
    name: `${words[i % 5]}酒店（${zone.name}店）`,
    address: `${city.name}市${district.name}示例路${i}号`,
    zone,
    district,
    phone: String(13_800_006_000 + i),
    starRate: stars,
    elongRecommend: stars || '1',
    groupId: brand.GroupId,
    brandId: brand.BrandId[0],
    brand: brand.Name,
    facilities: [1, (i % 14) + 1, ((3 * i) % 14) + 1].map(String),
    score: `${(4.8 - Math.floor((i - 1) / 3) / 10).toFixed(1)}分`,
    position: centre && { ...centre, latitude: centre.latitude + 0.004 * i },
    rooms: hotelId === '10101001' ? showcase() : ordinaryRooms(base),
  }
  return { ...usual, ...odd[hotelId] }
}

/** Hotels with something missing, for what the pages do then. */
const odd: Record<string, Partial<StockHotel>> = {
  '10101004': { score: '' },
  '10101005': { starRate: '', elongRecommend: 'A' },
  '10101007': { position: undefined },
  '10101009': { phone: '' },
}

export const hotelsOf = (city: City): StockHotel[] =>
  Array.from({ length: counts[city.name] ?? 6 }, (_, index) => hotel(city, index + 1))

export function hotelNamed(hotelId: string): StockHotel | undefined {
  const city = /^1\d{7}$/.test(hotelId) ? cityOf(hotelId.slice(1, 5)) : undefined
  return city && hotelsOf(city).find((hotel) => hotel.hotelId === hotelId)
}

/** Friday and Saturday nights cost a fifth more. */
const nightPrice = (price: number, date: string) =>
  [5, 6].includes(momentOf(date)!.getDay()) ? Math.round(price * 1.2) : price

export const nightsOf = ({ arrivalDate, departureDate }: Stay) => daysBetween(arrivalDate, departureDate)

/** The prices of one room for a stay. */
export function ratesOf(plan: Plan, stay: Stay) {
  const breakfastCount = ((Number(plan.ratePlanId.slice(-1)) - 1) % 3) as 0 | 1 | 2
  const nightlyRates = Array.from({ length: nightsOf(stay) }, (_, index): NightlyRate => {
    const date = addDays(stay.arrivalDate, index)
    return { date, member: nightPrice(plan.price, date), breakfastCount }
  })
  const totalRate = sum(...nightlyRates.map(({ member }) => member))
  return { nightlyRates, totalRate, averageRate: Math.round((totalRate * 100) / nightlyRates.length) / 100 }
}

/** The cheapest average night; one hotel has none to tell. */
export const lowestRate = ({ hotelId, rooms }: StockHotel, stay: Stay): number =>
  hotelId === '10101003'
    ? 0
    : Math.min(...rooms.flatMap(({ plans }) => plans.map((plan) => ratesOf(plan, stay).averageRate)))
