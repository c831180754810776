/** An amount that grows too large while it is typed is cut, and the user is told why. */
export const limitAmount = (text: string): { amount: string; refusal?: string } =>
  Number(text) > 999_999_999
    ? { amount: text.slice(0, 9), refusal: '金额不能大于999,999,999.00' }
    : { amount: text }
