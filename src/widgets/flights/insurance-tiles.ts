// The insurance products that are offered with a cabin. At most one of them is selected.
import { sum } from '@/rules/amounts'
import { insuranceProducts } from '@/rules/insurance'
import type { InsuranceChoice, InsuranceProduct } from '@/shared/records/insurance'
import { yuan } from '@/shared/utils/amounts'

export interface InsuranceTile extends InsuranceChoice {
  des: string
}

/**
 * Returns a tile for each insurance product that the server has returned, or only the accident insurance if there are
 * no products. The first one is selected, unless the user has already made a `choice` for this cabin.
 */
export const tilesOf = (
  products: InsuranceProduct[] | undefined,
  choice?: InsuranceChoice[],
): InsuranceTile[] =>
  (products?.length ? products : insuranceProducts.slice(0, 1)).map(({ id, amount, name, desc }, index) => ({
    type: id,
    price: amount,
    label: name,
    des: desc,
    selected: choice ? choice.some(({ type, selected }) => selected && type === id) : index === 0,
  }))

/**
 * Returns the tiles after a tap on the one with the index `tapped`, which selects it, or deselects it if it was
 * selected. All others are deselected.
 */
export const toggleInsurance = (tiles: InsuranceTile[], tapped: number): InsuranceTile[] =>
  tiles.map((tile, index) => ({ ...tile, selected: index === tapped && !tile.selected }))

/** Returns the price of the selected insurance, as it is shown before the fare: "￥30 + ", or `""` without insurance. */
export function insurancePrefix(tiles: InsuranceChoice[]): string {
  const price = sum(...tiles.filter(({ selected }) => selected).map((tile) => tile.price))
  return price ? `${yuan(price)} + ` : ''
}
