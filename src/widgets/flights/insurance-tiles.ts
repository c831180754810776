// The insurance that is offered with a cabin: one product at most is chosen.
import type { InsuranceChoice, InsuranceProduct } from '@/shared/records/insurance'
import { sum } from '@/widgets/prices/amounts'

export interface InsuranceTile extends InsuranceChoice {
  des: string
}

/** Sold where the server tells no products. */
const accident: InsuranceProduct = {
  id: '1',
  amount: 30,
  name: '航空意外险',
  desc: '最高赔付260万元',
}

/** The first product is chosen beforehand. */
export const tilesOf = (products: InsuranceProduct[] | undefined): InsuranceTile[] =>
  (products?.length ? products : [accident]).map(({ id, amount, name, desc }, place) => ({
    type: id,
    price: amount,
    label: name,
    des: desc,
    selected: place === 0,
  }))

/** Another tap on the chosen one takes it back. */
export const choose = (tiles: InsuranceTile[], index: number): InsuranceTile[] =>
  tiles.map((tile, place) => ({ ...tile, selected: place === index && !tile.selected }))

/** "￥30 + ", before the fare; nothing without insurance. */
export function priceBefore(tiles: InsuranceChoice[]): string {
  const price = sum(...tiles.filter(({ selected }) => selected).map((tile) => tile.price))
  return price ? `￥${price} + ` : ''
}
