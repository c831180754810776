// Texts about matters: applications for trips, purchases, seals and anything else.
import { yuanAndCents } from '../utils/amounts'

/**
 * Returns the name of an application with the amount of its loan: 出差（借款 ￥500.00）. Without a loan, returns the
 * name with the application's own `amount`: 招待 ￥300.00. If both are missing or 0, returns only the name.
 */
export function matterText(name: string, loan?: number, amount?: number): string {
  if (loan) return `${name}（借款 ${yuanAndCents(loan)}）`
  return amount ? `${name} ${yuanAndCents(amount)}` : name
}
