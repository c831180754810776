import { maxMoney } from '@/rules/limits'

const max = maxMoney.spent

/**
 * Limits the amount that a user types. `amount` is the text that the input then shows. If `text` exceeds the maximum,
 * its last digits are cut off, and `error` is the message for the user.
 */
export const limitAmount = (text: string): { amount: string; error?: string } =>
  Number(text) > max
    ? { amount: text.slice(0, String(max).length), error: `金额不能大于${max.toLocaleString('en')}.00` }
    : { amount: text }
