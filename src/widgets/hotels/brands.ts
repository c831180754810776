// The hotel brands by which a search can be filtered, grouped by class.
import { getBrandIds } from '#domain/hotel-brands'

interface BrandRow {
  /** unique, even if a brand is in several classes: "热门 如家", "经济 如家" */
  code: string
  name: string
  /** the id of the brand; missing if the choice is a group of brands */
  brand?: string
  /** the id of the group; missing if the choice is a single brand */
  group?: string
}

/**
 * Returns the classes of hotel brands, such as 热门 and 经济, each with its brands as `rows`. Brands without an id are
 * left out, since a search can't be filtered by them. By default `classes` has all brands that the client knows.
 */
export const brandsOf = (classes = getBrandIds()): { name: string; rows: BrandRow[] }[] =>
  classes.map(({ Type, List }) => ({
    name: Type,
    rows: List.filter(({ GroupId, BrandId }) => GroupId || BrandId.length).map(
      ({ Name, GroupId, BrandId }) => ({
        code: `${Type} ${Name}`,
        name: Name,
        ...(BrandId.length === 1 ? { brand: BrandId[0] } : { group: GroupId }),
      }),
    ),
  }))
