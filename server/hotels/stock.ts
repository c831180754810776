// The hotels of all cities. They aren't stored, but calculated from the city and the hotel's number in this city.
import { sum } from '#domain/amounts'
import { StayPayment } from '#domain/codes/hotels'
import { getBrandIds } from '#domain/hotel-brands'
import type { NightlyRate, RatePlan } from '#domain/records/hotel'
import { maxNights } from '#domain/rules/limits'
import { addDays, daysBetween, parseMoment } from '../clock'
import { inTurn } from '../in-turn'
import { centreOf, cityOf, type City, type Position } from '../seed/cities'

/** A business zone or a district. */
export interface Area {
  id: string
  name: string
}

export interface Plan {
  ratePlanId: string
  /** the price of a night from Sunday to Thursday */
  price: number
  paymentType: RatePlan['paymentType']
  /** the id of the plan's guarantee rule ("G1") or prepayment rule ("Y1"), "" without one */
  rule: string
}

export interface Room {
  roomId: string
  name: string
  bed: string
  /** how many rooms can still be booked; 0 means that there are plenty */
  roomsLeft: number
  plans: Plan[]
}

/** A hotel. `hotelsOf` and `findHotel` create a new object at each call, so changes to the object are lost. */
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
  brandName: string
  facilities: string[]
  score: string
  position?: Position
  rooms: Room[]
  /** the data that this hotel lacks, to try the pages without it */
  missing?: 'rooms' | 'rate' | 'cover' | 'introduction' | 'facilities'
}

/** The dates of a stay. Its last night is the one before `departureDate`. */
export interface Stay {
  arrivalDate: string
  departureDate: string
}

const words = ['晨星', '青禾', '云栖', '海棠', '松果']
const zoneNames = ['市中心', '火车站', '机场周边', '大学城', '高新区']
const districtNames = ['东城', '西城', '南城', '北城', '新城']
const beijing = {
  zones: ['国贸地区', '中关村', '王府井', '金融街', '北京南站'],
  districts: ['朝阳区', '海淀区', '东城区', '西城区', '丰台区'],
}
const brands = getBrandIds()
  .flatMap(({ List }) => List)
  .filter(({ BrandId }) => BrandId.length)

/** Returns the business zones ("Z") or the districts ("D") of a city. Each city has five zones and five districts. */
export function areasOf({ name, hotelCode }: City, kind: 'Z' | 'D'): Area[] {
  const [zones, districts] = name === '北京' ? [beijing.zones, beijing.districts] : [zoneNames, districtNames]
  return (kind === 'Z' ? zones : districts).map((name, index) => ({
    id: `${hotelCode}${kind}${index + 1}`,
    name,
  }))
}

/** The number of hotels in some cities, to try an empty list and lists with several pages. Other cities have 6. */
const counts: Record<string, number> = { 北京: 25, 上海: 20, 自贡: 0 }

/**
 * Returns the rate plans of a room, one for each entry in `rules`:
 * - "G1" or "Y1": a plan with this guarantee or prepayment rule
 * - "prepaid": a plan that is paid in advance, without a rule
 * - "": a plan that is paid at the hotel, without a rule
 */
const plansOf = (
  room: number,
  basePrice: number,
  rules: string[],
  surcharges = rules.map((_, index) => 20 * index),
) =>
  rules.map((rule, index): Plan => ({
    ratePlanId: `P00${room - 1}${index + 1}`,
    price: basePrice + surcharges[index]!,
    paymentType: rule.startsWith('Y') || rule === 'prepaid' ? StayPayment.prepaid : StayPayment.atHotel,
    rule: rule === 'prepaid' ? '' : rule,
  }))

const room = (number: number, name: string, bed: string, roomsLeft: number, plans: Plan[]): Room => ({
  roomId: `000${number}`,
  name,
  bed,
  roomsLeft,
  plans,
})

/** The rooms of the first hotel in 北京, with a rate plan for each guarantee rule and each prepayment rule. */
const showcaseRooms = () => [
  room(1, '高级大床房', '大床1.8米', 0, plansOf(1, 399, ['', 'G1', 'G2', 'G3', 'G4', 'G5'])),
  room(2, '豪华双床房', '双床1.2米', 3, plansOf(2, 450, ['G6', 'G7', 'G8'])),
  room(3, '行政套房', '大床2米', 12, plansOf(3, 620, ['prepaid', 'Y1', 'Y2', 'Y3', 'Y4', 'Y5'])),
]

const ordinaryRooms = (base: number) => [
  room(1, '标准间', '双床1.2米', 0, plansOf(1, base, ['', 'G1', 'Y1'], [0, 10, 30])),
  room(2, '商务大床房', '大床1.8米', 0, plansOf(2, base + 80, ['', 'G1', 'Y1'], [0, 10, 30])),
]

/** Returns the hotel with the number `i` in a city. The numbers start at 1. */
function hotel(city: City, i: number): StockHotel {
  const base = 188 + 60 * (i % 11)
  const stars = base < 250 ? '' : base < 400 ? '3' : base < 600 ? '4' : '5'
  const zone = inTurn(areasOf(city, 'Z'), i)
  const district = inTurn(areasOf(city, 'D'), i)
  const brand = inTurn(brands, i - 1)
  const centre = centreOf(city)
  const hotelId = `1${city.hotelCode}${String(i).padStart(3, '0')}`
  const standard: StockHotel = {
    hotelId,
    city,
    // Each round of five hotels moves the words on by one, so that no two hotels of a city have the same name.
    name: `${inTurn(words, i + Math.floor((i - 1) / 5))}酒店（${zone.name}店）`,
    address: `${city.name}市${district.name}示例路${i}号`,
    zone,
    district,
    phone: String(13_800_006_000 + i),
    starRate: stars,
    elongRecommend: stars || '1',
    groupId: brand.GroupId,
    brandId: brand.BrandId[0]!,
    brandName: brand.Name,
    facilities: [1, (i % 14) + 1, ((3 * i) % 14) + 1].map(String),
    score: `${(4.8 - Math.floor((i - 1) / 3) / 10).toFixed(1)}分`,
    position: { ...centre, latitude: centre.latitude + 0.004 * i },
    rooms: hotelId === '10101001' ? showcaseRooms() : ordinaryRooms(base),
  }
  return { ...standard, ...exceptions[hotelId] }
}

/** Special values for some hotels, by the hotel's id. Most of them remove data, to try the pages without it. */
const exceptions: Record<string, Partial<StockHotel>> = {
  '10101001': { starRate: '4', elongRecommend: '4' },
  '10101003': { missing: 'rate' },
  '10101004': { score: '' },
  '10101005': { starRate: '', elongRecommend: 'A' },
  '10101006': { missing: 'cover' },
  '10101007': { position: undefined },
  '10101008': { missing: 'introduction' },
  '10101009': { missing: 'facilities', phone: '' },
  '10101025': { missing: 'rooms' },
}

const countOf = ({ name }: City) => counts[name] ?? 6

export const hotelsOf = (city: City): StockHotel[] =>
  Array.from({ length: countOf(city) }, (_, index) => hotel(city, index + 1))

export function findHotel(hotelId: string): StockHotel | undefined {
  const [, code = '', number] = /^1(\d{4})(\d{3})$/.exec(hotelId) ?? []
  const city = cityOf(code)
  const i = Number(number)
  return city && i >= 1 && i <= countOf(city) ? hotel(city, i) : undefined
}

const nightPrice = (price: number, date: string) =>
  [5, 6].includes(parseMoment(date)!.getUTCDay()) ? Math.round(price * 1.2) : price

export const tooManyNights = `一次最多查询${maxNights}晚，请减少入住天数`

/** Returns the number of nights. It is 0 or less if the dates are in the wrong order. */
export const nightsOf = ({ arrivalDate, departureDate }: Stay) => daysBetween(arrivalDate, departureDate)

/** Returns how many breakfasts a plan includes. The plans of a room have 0, 1 and 2 in turn. */
const breakfastsOf = ({ ratePlanId }: Plan) => ((Number(ratePlanId.slice(-1)) - 1) % 3) as 0 | 1 | 2

/** Returns the name of a plan, such as 含双早 for two breakfasts. */
export const planName = (plan: Plan) => ['不含早', '含早', '含双早'][breakfastsOf(plan)]!

/**
 * Returns the prices of one room for a stay of at least one night: the price of each night (`nightlyRates`), the total
 * (`totalRate`), and the average per night (`averageRate`).
 */
export function ratesOf(plan: Plan, stay: Stay) {
  const breakfastCount = breakfastsOf(plan)
  const nightlyRates = Array.from({ length: nightsOf(stay) }, (_, index): NightlyRate => {
    const date = addDays(stay.arrivalDate, index)
    return { date, member: nightPrice(plan.price, date), breakfastCount }
  })
  const totalRate = sum(...nightlyRates.map(({ member }) => member))
  return { nightlyRates, totalRate, averageRate: Math.round((totalRate * 100) / nightlyRates.length) / 100 }
}

/** Returns the average price per night of the hotel's cheapest rate plan, 0 if the price is unknown. */
export const lowestRate = ({ missing, rooms }: StockHotel, stay: Stay): number =>
  missing === 'rate'
    ? 0
    : Math.min(...rooms.flatMap(({ plans }) => plans.map((plan) => ratesOf(plan, stay).averageRate)))
