// The hotel brands by which a search can be filtered, grouped by class.
import { getBrandIds } from '@/shared/brand'

/**
 * A brand, or a group of brands, as a choice of a filter. `code` consists of class and name, since the same brand may
 * be in several classes.
 */
interface BrandRow {
  code: string
  name: string
  /** the id of the brand; missing if the choice is a group of brands */
  brand?: string
  /** the id of the group; missing if the choice is a single brand */
  group?: string
}

/**
 * Returns the hotel brands by class, such as 热门 or 经济. Brands and groups without an id are left out, since a search
 * can't be filtered by them.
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
