// The insurance that is offered with a cabin: one product at most is chosen.
import { sum } from '@/rules/amounts'
import { insuranceProducts } from '@/rules/insurance'
import type { InsuranceChoice, InsuranceProduct } from '@/shared/records/insurance'
import { yuan } from '@/shared/utils/amounts'

export interface InsuranceTile extends InsuranceChoice {
  des: string
}

/**
 * The first product is chosen beforehand, until the user has made a choice of his own. Where the server tells none, the
 * one against accidents is sold.
 */
export const tilesOf = (products: InsuranceProduct[] | undefined, own?: InsuranceChoice[]): InsuranceTile[] =>
  (products?.length ? products : insuranceProducts.slice(0, 1)).map(({ id, amount, name, desc }, place) => ({
    type: id,
    price: amount,
    label: name,
    des: desc,
    selected: own ? own.some(({ type, selected }) => selected && type === id) : place === 0,
  }))

/** Another tap on the chosen one takes it back. */
export const toggleInsurance = (tiles: InsuranceTile[], index: number): InsuranceTile[] =>
  tiles.map((tile, place) => ({ ...tile, selected: place === index && !tile.selected }))

/** "￥30 + ", before the fare; nothing without insurance. */
export function insurancePrefix(tiles: InsuranceChoice[]): string {
  const price = sum(...tiles.filter(({ selected }) => selected).map((tile) => tile.price))
  return price ? `${yuan(price)} + ` : ''
}
