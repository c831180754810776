import { maxMoney } from '#domain/rules/limits'

const max = maxMoney.spent

/**
 * Limits the amount of an expense while the user types it. Returns `{ amount: text }` for numbers up to 999,999,999.
 * For larger numbers, `amount` is the first nine characters of `text`, and `error` is the message for the user.
 */
export const limitAmount = (text: string): { amount: string; error?: string } =>
  Number(text) > max
    ? { amount: text.slice(0, String(max).length), error: `金额不能大于${max.toLocaleString('en')}.00` }
    : { amount: text }
