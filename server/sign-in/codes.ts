// SMS codes, and captchas: codes that are read from a picture.
import { randomBytes, randomInt } from 'node:crypto'
import type { SmsPurpose } from '#domain/codes/sign-in'
import type { Clock } from '../clock'
import type { FieldsWith } from '../fields'
import type { Send } from '../outbox'
import { ApiError } from '../responses'

export interface Sms {
  /**
   * Sends a code of six digits to the mobile number `loginNo`, and returns the code's key. `action` is the purpose of
   * the code.
   *
   * Each number gets at most one code in a minute. Another call in that minute sends nothing. It returns the key of the
   * code that was already sent for this purpose, or throws an error for the user if there is no valid code.
   */
  send(action: SmsPurpose, loginNo: string): string
  /**
   * Checks the code that the user has typed. `proof` is the request, with the code and its key. Throws an error for the
   * user if the code is wrong or no longer valid, or was sent to another number or for another purpose.
   *
   * A code is valid for five minutes. It becomes invalid earlier if `check` accepts it, after five wrong tries, or if a
   * new code is sent to the same number for the same purpose.
   */
  check(action: SmsPurpose, loginNo: string, proof: FieldsWith<'msgKey' | 'msgCode'>): void
}

/** how long SMS codes and captchas are valid, in milliseconds */
const lifetime = 5 * 60_000
/** the minimum time between two SMS codes to the same mobile number, in milliseconds */
export const resendInterval = 60_000

/** Creates `world.sms`. */
export function createSms(clock: Clock, sendMessage: Send): Sms {
  const codes = new Map<
    string,
    { action: SmsPurpose; loginNo: string; code: string; until: number; tries: number }
  >()
  const lastSent = new Map<string, number>()
  const now = () => clock.now().getTime()

  return {
    send(action, loginNo) {
      for (const [key, { until }] of codes) if (until < now()) codes.delete(key)
      const [last] = [...codes].find(([, sent]) => sent.loginNo === loginNo && sent.action === action) ?? []
      if (now() - (lastSent.get(loginNo) ?? -Infinity) < resendInterval) {
        if (last) return last
        throw new ApiError('请在1分钟之后重试')
      }
      lastSent.set(loginNo, now())
      if (last) codes.delete(last)
      const key = randomBytes(16).toString('hex')
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      codes.set(key, { action, loginNo, code, until: now() + lifetime, tries: 5 })
      sendMessage({ kind: 'sms', to: loginNo, text: code })
      return key
    },

    check(action, loginNo, proof) {
      const msgKey = proof.text('msgKey')
      const sent = codes.get(msgKey)
      const isValid = sent && sent.action === action && sent.loginNo === loginNo && sent.until >= now()
      if (isValid && sent.code === proof.text('msgCode').trim()) return void codes.delete(msgKey)
      if (sent && --sent.tries <= 0) codes.delete(msgKey)
      throw new ApiError('验证码错误或已过期')
    },
  }
}

export interface Captcha {
  /** Draws a picture of four letters and digits, in base64. The picture is valid for five minutes. */
  create(): { charset: string; img: string; captchaKey: string }
  /**
   * Throws an error for the user if the typed text is wrong or the picture is no longer valid. Upper and lower case
   * make no difference. After a wrong text the user can try again with the same picture.
   */
  check(key: string, text: string): void
  /**
   * Makes the picture invalid. Call it after the user's request has succeeded, so that the picture can't be used twice.
   */
  invalidate(key: string): void
}

// The characters in captchas, without those that look alike, such as 0 and O.
const alphabet = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ'

/** Creates `world.captcha`. */
export function createCaptcha(clock: Clock): Captcha {
  const pictures = new Map<string, { text: string; until: number }>()
  const now = () => clock.now().getTime()

  return {
    create() {
      for (const [key, { until }] of pictures) if (until < now()) pictures.delete(key)
      const text = Array.from({ length: 4 }, () => alphabet[randomInt(alphabet.length)]).join('')
      const captchaKey = randomBytes(16).toString('hex')
      pictures.set(captchaKey, { text, until: now() + lifetime })
      return { charset: 'image/svg+xml', img: Buffer.from(drawing(text)).toString('base64'), captchaKey }
    },
    check(key, text) {
      const picture = pictures.get(key)
      if (!picture || picture.until < now()) throw new ApiError('图形验证码已失效，请换一张')
      if (picture.text !== text.trim().toUpperCase()) throw new ApiError('图形验证码错误')
    },
    invalidate: (key) => void pictures.delete(key),
  }
}

function drawing(text: string): string {
  const letters = [...text].map((letter, index) => {
    const [x, y, turn] = [16 + index * 26, 28 + randomInt(9), randomInt(50) - 25]
    return `<text x="${x}" y="${y}" transform="rotate(${turn} ${x + 8} ${y - 8})">${letter}</text>`
  })
  const lines = Array.from(
    { length: 4 },
    () => `<path d="M0 ${randomInt(44)}Q60 ${randomInt(44)} 120 ${randomInt(44)}"/>`,
  )
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 120 44">` +
    `<path fill="#eef6fb" d="M0 0h120v44H0z"/><g fill="none" stroke="#8cc7e4">${lines.join('')}</g>` +
    `<g fill="#2c5f7c" font-family="monospace" font-size="26" font-weight="700">${letters.join('')}</g></svg>`
  )
}
