// Trips and all other matters are one kind of application.
import { yuanAndCents } from '../utils/amounts'

/** What an approver decides on: a trip with the loan that goes with it, any other matter with its amount. */
export function matterText(name: string, loan?: number, amount?: number): string {
  if (loan) return `${name}（借款 ${yuanAndCents(loan)}）`
  return amount ? `${name} ${yuanAndCents(amount)}` : name
}
