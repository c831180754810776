// Restaurants, and the user's payments to them. In payments, the API calls the restaurant a merchant.
import { lookUp } from '#domain/codes/code'
import { ShopSorting } from '#domain/codes/meals'
import type { MealOrder, Merchant, Restaurant } from '#domain/records/meal'
import { inTurn } from './in-turn'
import { defineHandlers, type Body } from './operations'
import { ApiError, newestFirst, ok, orNotFound, paged } from './responses'
import { centreOf, cityOf, distance } from './seed/cities'

export type OwnedMeal = MealOrder & { userId: string }

const words = ['晨光', '南山', '青瓦', '小满', '松间']
/** the kinds of restaurants, in the order of their category codes "01" to "05" */
const kinds = ['中餐厅', '西餐厅', '日料店', '快餐店', '咖啡馆']
/** the discounts of the first four restaurants, repeated for the next ones. With 0.85 a guest pays 85% of the bill. */
const discounts = [0.85, 1, 0.66, 0.95]
/** the number of restaurants by area code, 4 in all other cities */
const counts: Record<string, number> = { '110100': 25, '310100': 10, '120100': 0 }

/**
 * Generates the sample restaurants of a city, always the same ones. `areaCode` is the city's code, such as "110100".
 * Returns [] if the code is unknown or the city has no restaurants.
 */
export function restaurantsOf(areaCode: string): Restaurant[] {
  const city = cityOf(areaCode)
  if (!city) return []
  const centre = centreOf(city)
  return Array.from({ length: counts[city.areaCode] ?? 4 }, (_, index) => {
    const i = index + 1
    const address = `${city.name}市示例街${i}号`
    return {
      shopId: `${city.areaCode}-${i}`,
      shopName: inTurn(words, Math.floor(index / 5)) + inTurn(kinds, index),
      category: `0${(index % 5) + 1}`,
      averageCost: i % 7 ? 25 + 9 * i : 0,
      discount: inTurn(discounts, index),
      logoFileId: `shop-${(index % 5) + 1}`,
      serviceTel: i % 4 ? `010-${String(5000 + i).padStart(8, '0')}` : '-',
      serviceMobile: i % 4 ? String(13_800_005_000 + i) : '-',
      addrDetail: address,
      mapAddrDetail: address,
      ...(i % 5 && { ...centre, latitude: centre.latitude + 0.002 * i + 0.0002 * i * i }),
    }
  })
}

/**
 * Returns the restaurant with the payment code "PAY-M001", "PAY-M002" or "PAY-M003", undefined for any other text. Trim
 * the scanned text first. `links` contains the restaurant's telephone number.
 */
export function merchantOf(code: string): (Merchant & { links: string[] }) | undefined {
  const number = /^PAY-M00([1-3])$/.exec(code)?.[1]
  if (!number) return undefined
  const { shopId, shopName, discount, serviceTel } = restaurantsOf('110100')[Number(number) - 1]!
  return { merchantId: shopId, shopName, zwbmkPosDiscount: discount, links: [serviceTel] }
}

function search(body: Body<'mealQuery'>): Restaurant[] {
  const [keyword, category] = [body.text('keyword').trim(), body.text('category')]
  const [latitude, longitude] = [body.number('latitude'), body.number('longitude')]
  const here = latitude !== undefined && longitude !== undefined ? { latitude, longitude } : undefined
  const meter = here ? body.number('meter') : undefined
  const distanceTo = (shop: Restaurant) =>
    here && shop.latitude && shop.longitude
      ? distance(here, { latitude: shop.latitude, longitude: shop.longitude })
      : Infinity
  const found = restaurantsOf(body.text('areaCode')).filter(
    (shop) =>
      (shop.shopName.includes(keyword) || shop.addrDetail.includes(keyword)) &&
      (!category || shop.category === category) &&
      (!meter || distanceTo(shop) <= meter),
  )
  // Restaurants whose distance or price is unknown come last.
  const sortValues: Record<ShopSorting, (shop: Restaurant) => number> = {
    [ShopSorting.nearest]: distanceTo,
    [ShopSorting.cheapest]: ({ averageCost }) => averageCost || Infinity,
    [ShopSorting.dearest]: ({ averageCost }) => -averageCost,
    [ShopSorting.discount]: ({ discount }) => discount,
  }
  const valueOf = lookUp(sortValues, body.text('orderBy'))
  // `|| 0` is for two restaurants with unknown values: Infinity - Infinity is NaN.
  return valueOf ? found.sort((a, b) => valueOf(a) - valueOf(b) || 0) : found
}

export const meals = defineHandlers(({ tables }) => {
  const mealsOf = (userId: string) =>
    newestFirst(
      tables.meals.filter((meal) => meal.userId === userId),
      ({ recordTime }) => recordTime,
    )

  return {
    mealQuery: ({ body }) => ok(paged(body, search(body), 50)),

    // The body is the scanned text, not JSON.
    payQrcodeQuery({ text }) {
      const code = text.trim()
      const merchant = code.length <= 200 ? merchantOf(code) : undefined
      if (!merchant) throw new ApiError('无效的收款码')
      const { merchantId, shopName, zwbmkPosDiscount } = merchant
      return ok({ merchantId, shopName, zwbmkPosDiscount })
    },

    mealOrderQuery({ user, body }) {
      const rows = mealsOf(user.userId).map(({ orderNo, merchantName, recordAmount, recordTime }) => ({
        orderNo,
        merchantName,
        recordAmount,
        recordTime,
      }))
      return ok(paged(body, rows))
    },

    mealDetail({ user, body }) {
      const orderNo = body.text('orderNo')
      const { userId: _userId, ...meal } = orNotFound(
        mealsOf(user.userId).find((meal) => meal.orderNo === orderNo),
      )
      return ok(meal)
    },

    zwOrgPath: () => ok('false'),
  }
})
