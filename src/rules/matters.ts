// Trips and all other matters are one kind of application.
import { texts } from '../shared/business/validators'

/** What an approver decides on: a trip with the loan that goes with it, any other matter with its amount. */
export function matterText(name: string, loan?: number, amount?: number): string {
  if (loan) return `${name}（借款 ￥${texts.toDecimal(loan)}）`
  return amount ? `${name} ￥${texts.toDecimal(amount)}` : name
}
