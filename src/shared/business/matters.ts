// Matters: applications for trips and for everything else.
import { yuanAndCents } from '../utils/amounts'

/**
 * Returns the name of an application with its loan: 出差（借款 ￥500.00）. Without a loan, returns it with its amount:
 * 招待 ￥300.00. Without both, returns only the name.
 */
export function matterText(name: string, loan?: number, amount?: number): string {
  if (loan) return `${name}（借款 ${yuanAndCents(loan)}）`
  return amount ? `${name} ${yuanAndCents(amount)}` : name
}
