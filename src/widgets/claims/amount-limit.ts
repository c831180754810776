import { maxMoney } from '@/rules/limits'

const most = maxMoney.spent

/** An amount that grows too large while it is typed is cut, and the user is told why. */
export const limitAmount = (text: string): { amount: string; refusal?: string } =>
  Number(text) > most
    ? { amount: text.slice(0, String(most).length), refusal: `金额不能大于${most.toLocaleString('en')}.00` }
    : { amount: text }
