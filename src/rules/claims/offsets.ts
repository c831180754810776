import { yuanAndCents } from '../../shared/utils/amounts'

/**
 * Returns how much of a claim repays loans, as a text that is added to another one: "，冲抵借款 ￥1302.26". Returns ""
 * if the claim repays no loan.
 */
export const offsetText = (amount = 0): string => (amount > 0 ? `，冲抵借款 ${yuanAndCents(amount)}` : '')
