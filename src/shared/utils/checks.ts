import { yuan } from './amounts'

/** Returns whether a text is longer than the limit; false without a text. */
export const isLonger = (text: string | undefined, limit: number) => !!text && text.length > limit

/**
 * Returns the beginning of a text, with a `length` of at most `limit`; the whole text if it isn't longer. An emoji that
 * exceeds the limit is left out as a whole, so the result can be shorter: the `length` of a single emoji can be 11.
 */
export function cut(text: string, limit = Infinity): string {
  if (!isLonger(text, limit)) return text
  // Find where the character at the limit begins. Firefox has `Intl.Segmenter` since 2024: earlier versions may cut an
  // emoji that consists of several characters, but never within a surrogate pair.
  const end = 'Segmenter' in Intl ? new Intl.Segmenter().segment(text).containing(limit)?.index : limit
  return text.slice(0, end).replace(/[\uD800-\uDBFF]$/, '')
}

/**
 * Removes the spaces and dashes from a number that the user has typed or pasted: "138-0000-1001" gives "13800001001".
 * Also removes +86 or 0086 before a mobile number. The number can end with X, like those of identity cards. Other
 * texts, such as passport numbers with letters, are only trimmed.
 */
export function bareNumber(text: string): string {
  const bare = text.replace(/[\s\p{Pd}\p{Cf}]/gu, '').replace(/^(\+|00)86(?=1\d{10}$)/, '')
  return /^\d+[\dXx]$/.test(bare) ? bare : text.trim()
}

export const checks = {
  checkPwdLength: (password: string) => password.length >= 6,
  checkPayPwd: (password: string) => password.length === 6,
  /** Returns whether the value is a whole number above 0. */
  isNum: (value: unknown) => /^\+?[1-9]\d*$/.test(String(value)),
  /** Removes all white space, inside the text too. */
  trim: <T extends string | undefined>(text: T) => (text ? text.replace(/\s/g, '') : text),
  /** Returns whether a text is longer than the limit; false without a text. */
  checkLen: isLonger,
  cut,
  getAZ: () => [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'],
  /** Returns an amount with its currency: ￥12.5. Returns undefined if there is no amount. */
  toDecimal: (amount: unknown): string | undefined => yuan(amount) || undefined,

  // No page calls the functions below.
  isNull: (value: unknown) => !value || (Array.isArray(value) && !value.length),
  /** Returns the entries that are in only one of the two lists. Also removes from `b` the entries that are in both. */
  difference<T>(a: T[], b: T[]): T[] {
    const onlyInFirst = a.filter((entry) => {
      const index = b.indexOf(entry)
      if (index >= 0) b.splice(index, 1)
      return index < 0
    })
    return [...onlyInFirst, ...b]
  },
  /** Despite its name, returns true if somebody is in the list twice. */
  isUnique: (people: { userId?: string }[]) =>
    new Set(people.map((person) => person.userId)).size < people.length,
}
