import { yuanAndCents } from '../../shared/utils/amounts'

/** What the loans of a claim take of it, told behind what is paid: "，冲抵借款 ￥1302.26". Nothing without a loan. */
export const offsetText = (amount = 0): string => (amount > 0 ? `，冲抵借款 ${yuanAndCents(amount)}` : '')
