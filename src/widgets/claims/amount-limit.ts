import { maxMoney } from '@/rules/limits'

const max = maxMoney.spent

/**
 * Returns the text that an input shows, as `amount`, after the user has typed `text` as the amount of an expense. If
 * the number exceeds the maximum, `amount` lacks its last digits, and `error` is the message for the user.
 */
export const limitAmount = (text: string): { amount: string; error?: string } =>
  Number(text) > max
    ? { amount: text.slice(0, String(max).length), error: `金额不能大于${max.toLocaleString('en')}.00` }
    : { amount: text }
