import { yuanAndCents } from '../../amounts'

/**
 * Returns a text that says how much of a claim repays loans: "，冲抵借款 ￥1302.26". Callers append it to a sentence
 * about the claim. Returns "" if the claim repays no loan.
 */
export const offsetText = (amount = 0): string => (amount > 0 ? `，冲抵借款 ${yuanAndCents(amount)}` : '')
