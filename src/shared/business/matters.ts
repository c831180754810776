// Texts about matters: applications for trips, purchases, seals and anything else.
import { yuanAndCents } from '#domain/amounts'

/**
 * Returns the name of an application with the amount of its loan or, without a loan, with its own amount:
 * - `matterText('出差', 500)` returns "出差（借款 ￥500.00）".
 * - `matterText('招待', 0, 300)` returns "招待 ￥300.00".
 * - `matterText('招待')` returns "招待".
 */
export function matterText(name: string, loan?: number, amount?: number): string {
  if (loan) return `${name}（借款 ${yuanAndCents(loan)}）`
  return amount ? `${name} ${yuanAndCents(amount)}` : name
}
