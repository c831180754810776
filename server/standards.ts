// The company's travel standard: which flights and hotel nights each employee may book. `verdict` compares a booking
// with it.
import { CostKind, type BookedKind } from '#domain/codes/lines'
import { StandardCabin, StandardState, Verdict } from '#domain/codes/travellers'
import type { TravelStandard, TravelVerdict } from '#domain/records/traveller'
import type { FieldsWith } from './fields'
import { defineHandlers } from './operations'
import { quotaOf } from './quotas'
import { ApiError, apiError, ok } from './responses'
import { cityGroups, cityOf, groupOf } from './seed/cities'
import type { Employee } from './tables'

/** A flight or a hotel night that a user wants to book. */
export interface BookingItem {
  reimItem: BookedKind
  /** a text that contains the cabin's name, such as "8.5折经济舱"; by default economy */
  planeSpace?: string
  /** the price of the ticket, or the average price of a hotel night */
  price?: number
  /** the `hotelCode` or `areaCode` of the hotel's city. Without a code, the maximum price for small cities applies. */
  cityCode?: string
}

/**
 * The kinds of travel standards. "generous" is for three managers, and "usual" for most others. With "reason", every
 * booking needs a reason. With "refused", no booking is allowed.
 */
type Standard = 'generous' | 'usual' | 'reason' | 'refused'
const standards: Record<string, Standard> = {
  'u-1002': 'generous',
  'u-1003': 'generous',
  'u-1004': 'generous',
  'u-1006': 'reason',
  'u-1007': 'refused',
}
const standardOf = (userId: string): Standard => standards[userId] ?? 'usual'

/** The maximum price of a hotel night in 一线城市, 新一线城市 and 其他城市, for two kinds of travel standards. */
const maxNightPrices = { generous: [900, 700, 600], usual: [500, 400, 300] }

const within: TravelVerdict = { overProf: Verdict.within, needReason: false, overProfMsg: '' }
const refused: TravelVerdict = {
  overProf: Verdict.over,
  needReason: false,
  overProfMsg: '超出消费标准，不可预订',
}
const withReason = (overProfMsg: string): TravelVerdict => ({
  overProf: Verdict.over,
  needReason: true,
  overProfMsg,
})

function flightVerdict(standard: Standard, planeSpace: string, price: number): TravelVerdict {
  const cabin = ['头等舱', '商务舱'].find((name) => planeSpace.includes(name)) ?? '经济舱'
  if (standard === 'refused') return refused
  if (standard === 'reason') return withReason(`${cabin}超出消费标准`)
  if (standard === 'generous') return within
  if (price > 2500) return refused
  if (cabin === '头等舱') return withReason('头等舱超出消费标准')
  return price > 1500 ? withReason('票价超出消费标准（1500元）') : within
}

function hotelVerdict(standard: Standard, price: number, cityCode: string): TravelVerdict {
  if (!price) return within
  if (standard === 'refused') return refused
  if (standard === 'reason') return withReason('房价超出消费标准')
  const limit = maxNightPrices[standard][cityGroups.indexOf(groupOf(cityOf(cityCode)))]!
  if (price <= limit) return within
  return standard === 'usual' && price > limit * 1.5
    ? refused
    : withReason(`房价超出消费标准（${limit}元/晚）`)
}

/**
 * Compares a flight or hotel night with a person's travel standard. If `price` is missing or 0, every hotel night is
 * within the standard, and the price of a flight isn't checked.
 */
export function verdict(
  userId: string,
  { reimItem, planeSpace = '', price = 0, cityCode = '' }: BookingItem,
): TravelVerdict {
  const standard = standardOf(userId)
  return reimItem === CostKind.stay
    ? hotelVerdict(standard, price, cityCode)
    : flightVerdict(standard, planeSpace, price)
}

/**
 * Compares a booking with the travel standard of each passenger or guest, and returns the verdicts in the order of
 * `people`. Throws an error for the user if somebody's standard forbids the booking, or if the booking needs a reason
 * and `reason` is empty.
 */
export function requireBookable(people: Employee[], item: BookingItem, reason: string): TravelVerdict[] {
  const verdicts = people.map(({ userId }) => verdict(userId, item))
  const forbidden = people.find((_, index) => verdicts[index]!.overProf && !verdicts[index]!.needReason)
  if (forbidden) throw new ApiError(`${forbidden.userName}超出消费标准，不可预订`)
  if (!reason.trim() && verdicts.some(({ overProf }) => overProf)) throw new ApiError('请填写超标原因')
  return verdicts
}

/**
 * Reads a flight or hotel night from a request, for `verdict`. Any `reimItem` but `CostKind.stay` stands for a flight.
 * Throws `badRequest` for an unknown `reimItem` or an invalid `price`. The result has no `cityCode`: add the hotel's
 * city if the request contains it.
 */
export const bookingItemOf = (body: FieldsWith<'reimItem' | 'planeSpace' | 'price'>): BookingItem => ({
  reimItem: body.code('reimItem', CostKind) === CostKind.stay ? CostKind.stay : CostKind.flight,
  planeSpace: body.text('planeSpace'),
  price: body.number('price'),
})

export const travelStandards = defineHandlers((world) => ({
  costCheck({ user, body }) {
    const people = body.texts('userIds').map((userId) => world.org.staff(userId))
    if (!people.length || people.some((person) => person?.orgId !== user.orgId)) throw apiError('badRequest')
    const item = bookingItemOf(body)
    const verdicts = people.map((person) => ({ person: person!, ...verdict(person!.userId, item) }))
    const over = verdicts.filter(({ overProf }) => overProf)
    const overProfMsg = over.map(({ person, overProfMsg }) => `${person.userName}：${overProfMsg}`).join('；')
    const result = {
      overProf: over.length ? Verdict.over : Verdict.within,
      needReason: over.length > 0 && over.every(({ needReason }) => needReason),
      overProfMsg,
      successList: verdicts
        .filter((one) => !one.overProf || one.needReason)
        .map(({ person }) => person.userId),
    }
    return ok(result, overProfMsg)
  },

  costMy({ user }) {
    const standard = standardOf(user.userId)
    const prices = standard === 'generous' || standard === 'usual' ? maxNightPrices[standard] : []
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
