import { maxMoney } from '@/rules/limits'

const max = maxMoney.spent

/**
 * Returns what an input shows for a typed amount. One above the maximum is cut, and comes with an error for the user.
 */
export const limitAmount = (text: string): { amount: string; error?: string } =>
  Number(text) > max
    ? { amount: text.slice(0, String(max).length), error: `金额不能大于${max.toLocaleString('en')}.00` }
    : { amount: text }
