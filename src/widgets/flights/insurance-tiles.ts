// The insurance products that are offered with a cabin. At most one of them is selected.
import { sum, yuan } from '#domain/amounts'
import type { InsuranceChoice, InsuranceProduct } from '#domain/records/insurance'
import { insuranceProducts } from '#domain/rules/insurance'

export interface InsuranceTile extends InsuranceChoice {
  des: string
}

/**
 * Returns a tile for each insurance product on sale. If `products` is undefined or empty, returns only a tile for the
 * accident insurance.
 *
 * By default, the first tile is selected. Pass the earlier tiles as `choice` to select the same tile again. No tile is
 * selected then if none was selected, or if its product isn't on sale any more.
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
 * Returns the tiles after a tap on the one with the index `tapped`. The tap selects this tile and deselects all others.
 * If the tile was selected already, the tap deselects it.
 */
export const toggleInsurance = (tiles: InsuranceTile[], tapped: number): InsuranceTile[] =>
  tiles.map((tile, index) => ({ ...tile, selected: index === tapped && !tile.selected }))

/**
 * Returns the text to show before the fare, with the price of the selected insurance: "￥30 + ". Returns `""` if no
 * insurance is selected.
 */
export function insurancePrefix(tiles: InsuranceChoice[]): string {
  const price = sum(...tiles.filter(({ selected }) => selected).map((tile) => tile.price))
  return price ? `${yuan(price)} + ` : ''
}
