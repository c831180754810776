// What the company pays for: one verdict behind the people lists, the check of fares and every booking.
import { CostKind, type BookedKind } from '../src/shared/codes/lines'
import { StandardCabin, StandardState, Verdict } from '../src/shared/codes/travellers'
import type { TravelStandard, TravelVerdict } from '../src/shared/records/traveller'
import type { FieldsWith } from './fields'
import { defineHandlers } from './operations'
import { quotaOf } from './quotas'
import { ApiError, apiError, ok } from './responses'
import { cityGroups, cityOf, groupOf } from './seed/large-cities'
import type { Employee } from './tables'

/** What somebody is to be booked for: a seat or a hotel night. */
export interface BookingItem {
  reimItem: BookedKind
  /** the cabin's name, also within a longer text; economy without one */
  planeSpace?: string
  /** the fare, or the price of an average night; nothing is said about a price that isn't known */
  price?: number
  cityCode?: string
}

/** Generous for the heads, strict for some, usual for everybody else. */
type Standard = 'generous' | 'usual' | 'reason' | 'refused'
const standards: Record<string, Standard> = {
  'u-1002': 'generous',
  'u-1003': 'generous',
  'u-1004': 'generous',
  'u-1006': 'reason',
  'u-1007': 'refused',
}
const standardOf = (userId: string): Standard => standards[userId] ?? 'usual'

/** What a night may cost, by the group of the city. */
const nights = { generous: [900, 700, 600], usual: [500, 400, 300] }

const within: TravelVerdict = { overProf: Verdict.within, needReason: false, overProfMsg: '' }
const refused: TravelVerdict = {
  overProf: Verdict.over,
  needReason: false,
  overProfMsg: '超出差旅标准，不可预订',
}
const withReason = (overProfMsg: string): TravelVerdict => ({
  overProf: Verdict.over,
  needReason: true,
  overProfMsg,
})

function flightVerdict(standard: Standard, planeSpace: string, price: number): TravelVerdict {
  const cabin = ['头等舱', '商务舱'].find((name) => planeSpace.includes(name)) ?? '经济舱'
  if (standard === 'refused') return refused
  if (standard === 'reason') return withReason(`${cabin}超出差旅标准`)
  if (standard === 'generous') return within
  if (price > 2500) return refused
  if (cabin === '头等舱') return withReason('头等舱超出差旅标准')
  return price > 1500 ? withReason('票价超出差旅标准(1500元)') : within
}

function hotelVerdict(standard: Standard, price: number, cityCode: string): TravelVerdict {
  if (!price) return within
  if (standard === 'refused') return refused
  if (standard === 'reason') return withReason('房价超出差旅标准')
  const limit = nights[standard][cityGroups.indexOf(groupOf(cityOf(cityCode)))]!
  if (price <= limit) return within
  return standard === 'usual' && price > limit * 1.5 ? refused : withReason(`房价超出差旅标准(${limit}元/晚)`)
}

export function verdict(
  userId: string,
  { reimItem, planeSpace = '', price = 0, cityCode = '' }: BookingItem,
) {
  const standard = standardOf(userId)
  return reimItem === CostKind.stay
    ? hotelVerdict(standard, price, cityCode)
    : flightVerdict(standard, planeSpace, price)
}

/** The verdicts on people who are being booked. Refuses who may not be, and a missing reason where one is needed. */
export function requireWithinStandard(
  people: Employee[],
  wish: BookingItem,
  reason: string,
): TravelVerdict[] {
  const verdicts = people.map(({ userId }) => verdict(userId, wish))
  const never = people.find((_, index) => verdicts[index]!.overProf && !verdicts[index]!.needReason)
  if (never) throw new ApiError(`${never.userName}超出差旅标准，不可预订`)
  if (!reason.trim() && verdicts.some(({ overProf }) => overProf)) throw new ApiError('请填写超标原因')
  return verdicts
}

export const bookingItemOf = (body: FieldsWith<'reimItem' | 'planeSpace' | 'price'>): BookingItem => ({
  reimItem: body.code('reimItem', CostKind) === CostKind.stay ? CostKind.stay : CostKind.flight,
  planeSpace: body.text('planeSpace'),
  price: body.number('price'),
})

export const travelStandards = defineHandlers((world) => ({
  costCheck({ user, body }) {
    const people = body.texts('userIds').map((userId) => world.org.staff(userId))
    if (!people.length || people.some((person) => person?.orgId !== user.orgId)) throw apiError('badRequest')
    const wish = bookingItemOf(body)
    const verdicts = people.map((person) => ({ person: person!, ...verdict(person!.userId, wish) }))
    const over = verdicts.filter(({ overProf }) => overProf)
    const overProfMsg = over.map(({ person, overProfMsg }) => `${person.userName}：${overProfMsg}`).join('；')
    const answer = {
      overProf: over.length ? Verdict.over : Verdict.within,
      needReason: over.length > 0 && over.every(({ needReason }) => needReason),
      overProfMsg,
      successList: verdicts
        .filter((one) => !one.overProf || one.needReason)
        .map(({ person }) => person.userId),
    }
    return ok(answer, overProfMsg)
  },

  costMy({ user }) {
    const standard = standardOf(user.userId)
    const prices = standard === 'generous' || standard === 'usual' ? nights[standard] : []
    const cabins: TravelStandard['fltStdList'] = [
      { planeSpace: StandardCabin.economy },
      { planeSpace: StandardCabin.business },
      { planeSpace: StandardCabin.first },
    ]
    return ok({
      bgtType: prices.length ? StandardState.set : StandardState.none,
      bgtCostStdList: prices.map((price, index) => ({ areaGroup: cityGroups[index]!, price })),
      fltType: prices.length ? StandardState.set : StandardState.none,
      fltStdList: prices.length ? cabins.slice(0, standard === 'generous' ? 3 : 2) : [],
      travelType: StandardState.set,
      travelAllowanceAmount: world.org.company(user.orgId).allowance,
      quotaType: StandardState.set,
      ...quotaOf(world, user.userId),
    })
  },
}))
