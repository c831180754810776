import { yuanAndCents } from '../../shared/utils/amounts'

/** Returns how much of a claim repays loans, as an addition to a text: "，冲抵借款 ￥1302.26"; "" if nothing does. */
export const offsetText = (amount = 0): string => (amount > 0 ? `，冲抵借款 ${yuanAndCents(amount)}` : '')
