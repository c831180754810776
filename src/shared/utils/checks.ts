// Small checks of what was typed, and of lists.
import { yuan } from './amounts'

/** Whether a text is there and has more characters than the limit. */
export const isLonger = (text: string | undefined, limit: number) => !!text && text.length > limit

/** A text within its limit. It never ends in half a character: an emoji may take many units. */
export function cut(text: string, limit = Infinity): string {
  if (!isLonger(text, limit)) return text
  // Firefox has known whole characters since 2024: before, what belongs to one may be cut, but never its halves.
  const end = 'Segmenter' in Intl ? new Intl.Segmenter().segment(text).containing(limit)?.index : limit
  return text.slice(0, end).replace(/[\uD800-\uDBFF]$/, '')
}

/**
 * A number as it is kept. It may be pasted as people write it: in groups, with the country before that of a phone.
 */
export function bareNumber(text: string): string {
  const bare = text.replace(/[\s\p{Pd}\p{Cf}]/gu, '').replace(/^(\+|00)86(?=1\d{10}$)/, '')
  return /^\d+[\dXx]$/.test(bare) ? bare : text.trim()
}

export const checks = {
  checkPwdLength: (password: string) => password.length >= 6,
  checkPayPwd: (password: string) => password.length === 6,
  isNum: (value: unknown) => /^\+?[1-9]\d*$/.test(String(value)),
  /** Takes out all white space, inside the text too. */
  trim: <T extends string | undefined>(text: T) => (text ? text.replace(/\s/g, '') : text),
  checkLen: isLonger,
  cut,
  getAZ: () => [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'],
  toDecimal: (amount: unknown): string | undefined => yuan(amount) || undefined,

  // No page calls these.
  isNull: (value: unknown) => !value || (Array.isArray(value) && !value.length),
  /** What either list holds alone. The second list loses what both hold. */
  difference<T>(a: T[], b: T[]): T[] {
    const alone = a.filter((entry) => {
      const place = b.indexOf(entry)
      if (place >= 0) b.splice(place, 1)
      return place < 0
    })
    return [...alone, ...b]
  },
  /** In spite of its name: whether somebody stands in the list twice. */
  isUnique: (people: { userId?: string }[]) =>
    new Set(people.map((person) => person.userId)).size < people.length,
}
