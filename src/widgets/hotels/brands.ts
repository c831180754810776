// The brands that a search for hotels can be narrowed to, by class.
import { getBrandIds } from '@/shared/brand'

/** A brand may stand in several classes: each has a code of its own, what is asked for is the same. */
interface BrandRow {
  code: string
  name: string
  /** its identifier, or that of its group where it isn't just one brand */
  brand?: string
  group?: string
}

/** Mere names are left out. */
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
