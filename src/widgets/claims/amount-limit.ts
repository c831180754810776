import { maxMoney } from '@/rules/limits'

const max = maxMoney.spent

/**
 * Limits the amount of an expense while the user types it. Returns `amount`, the new text for the input. If the number
 * in `text` exceeds 999,999,999, `amount` is only the first nine characters, and `error` is the message for the user.
 */
export const limitAmount = (text: string): { amount: string; error?: string } =>
  Number(text) > max
    ? { amount: text.slice(0, String(max).length), error: `金额不能大于${max.toLocaleString('en')}.00` }
    : { amount: text }
