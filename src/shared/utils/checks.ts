import { yuan } from '#domain/amounts'
import { toHalfWidth } from '#domain/typed-texts'

/** Returns whether a text is longer than the limit; false without a text. */
export const isLonger = (text: string | undefined, limit: number) => !!text && text.length > limit

/**
 * Returns the first `limit` characters of a text, or the whole text if it is shorter. An emoji counts as several
 * characters. If the limit is inside an emoji, the text ends before this emoji.
 */
export function cut(text: string, limit = Infinity): string {
  if (!isLonger(text, limit)) return text
  // Older versions of Firefox have no `Intl.Segmenter`: cut at the limit there, and remove a half emoji from the end.
  const end = 'Segmenter' in Intl ? new Intl.Segmenter().segment(text).containing(limit)?.index : limit
  return text.slice(0, end).replace(/[\uD800-\uDBFF]$/, '')
}

const removeSeparators = (typed: string) => toHalfWidth(typed).replace(/[\s\p{Pd}\p{Cf}]/gu, '')

/**
 * Removes the spaces and dashes from a number that the user has typed or pasted: "138-0000-1001" gives "13800001001".
 * Also removes +86, 0086 or 86 before a mobile number. Other texts are only trimmed. In all texts, full-width
 * characters become ASCII characters. For identity documents use `documentNumber`, for bank accounts `accountNumber`.
 */
export function bareNumber(typed: string): string {
  const bare = removeSeparators(typed).replace(/^(\+|00)?86(?=1\d{10}$)/, '')
  return /^\d+[\dXx]$/.test(bare) ? bare : toHalfWidth(typed).trim()
}

/** Removes the spaces and dashes from the number of a bank account. Other texts, such as "6222 **** 0001", are only trimmed. */
export function accountNumber(typed: string): string {
  const bare = removeSeparators(typed)
  return /^\d+$/.test(bare) ? bare : toHalfWidth(typed).trim()
}

/**
 * Returns the number of an identity document as it is printed: without spaces and dashes, and in capital letters.
 * "e 1234-5678" gives "E12345678". Full-width characters become ASCII characters.
 */
export const documentNumber = (typed: string): string => removeSeparators(typed).toUpperCase()

export const checks = {
  /** Returns whether a password has at least six characters. */
  checkPwdLength: (password: string) => password.length >= 6,
  /** Returns whether a payment password has exactly six characters. */
  checkPayPwd: (password: string) => password.length === 6,
  /** Returns whether the value is a whole number above 0. */
  isNum: (value: unknown) => /^\+?[1-9]\d*$/.test(String(value)),
  /** Removes all white space, inside the text too. */
  trim: <T extends string | undefined>(text: T) => (text ? text.replace(/\s/g, '') : text),
  checkLen: isLonger,
  cut,
  /** Returns the letters from A to Z. */
  getAZ: () => [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'],
  /** Returns an amount with its currency: ￥12.5. Returns undefined if there is no amount. */
  toDecimal: (amount: unknown): string | undefined => yuan(amount) || undefined,

  // No page calls the functions below.
  /** Returns whether a value is falsy or an empty list. */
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
