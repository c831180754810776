// Texts as users type or paste them.

/**
 * Returns a text without the invisible characters that pasted texts often have: zero-width spaces, and marks of the
 * writing direction. A search doesn't find a name with such a character, and after some marks "￥98.10" looks like
 * "01.89￥". The joiners inside emojis stay.
 */
export const removeInvisible = (text: string): string =>
  text.replace(/[\u00AD\u061C\u200B\u200E\u200F\u202A-\u202E\u2060-\u206F\uFEFF]/g, '')

/**
 * Replaces the full-width characters of Chinese input methods in a number or a mail address: "１２。５" gives "12.5".
 * Digits, signs and letters become those of ASCII, and 。 becomes a point.
 */
export const toHalfWidth = (text: string): string =>
  text
    .replaceAll('。', '.')
    .replace(/[！-～]/g, (character) => String.fromCharCode(character.charCodeAt(0) - 0xfee0))

/**
 * Returns an amount without its currency and its thousands separators: "￥1,234.50" gives "1234.50". A comma before at
 * most two digits is the decimal point, because some keyboards have no other: "12,5" gives "12.5". Other texts with a
 * comma keep it, and aren't valid amounts.
 */
export function plainAmount(text: string): string {
  const amount = text.replace(/^\s*[￥¥]\s*|\s*元?\s*$/g, '')
  return /^[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/.test(amount)
    ? amount.replaceAll(',', '')
    : amount.replace(/^(\d*),(\d{0,2})$/, '$1.$2')
}

/**
 * Returns the words of a search without the spaces and the punctuation that keyboards and dictation add at the end.
 * Pasted text can also begin with a space.
 */
export const searchWords = (text: string): string => text.replace(/^\s+|[\s.,。，、]+$/g, '')

/** Converts a number that the user has typed. Returns NaN for "1e3" and "0x64", which `Number` accepts. */
export const readNumber = (text: string | number): number =>
  /[a-z]/i.test(String(text)) ? NaN : Number(text)
