// Codes that prove something: sent to a phone, or read from a picture.
import { randomBytes, randomInt } from 'node:crypto'
import type { SmsPurpose } from '../../src/shared/codes/sign-in'
import type { Clock } from '../clock'
import type { FieldsWith } from '../fields'
import type { Send } from '../outbox'
import { ApiError } from '../responses'

export interface Sms {
  /**
   * Sends six digits and gives their key. The code before it is void. Who asks again within a minute, as after a way
   * back, is given the key of the code that he has.
   */
  send(action: SmsPurpose, loginNo: string): string
  /** Refuses unless `msgCode` was sent for this action to this number under `msgKey`; a right one is used up. */
  check(action: SmsPurpose, loginNo: string, proof: FieldsWith<'msgKey' | 'msgCode'>): void
}

const lifetime = 5 * 60_000
/** Nobody is sent another code before that. */
export const pause = 60_000

export function createSms(clock: Clock, deliver: Send): Sms {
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
      if (now() - (lastSent.get(loginNo) ?? -Infinity) < pause) {
        if (last) return last
        throw new ApiError('请在1分钟之后重试')
      }
      lastSent.set(loginNo, now())
      if (last) codes.delete(last)
      const key = randomBytes(16).toString('hex')
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      codes.set(key, { action, loginNo, code, until: now() + lifetime, tries: 5 })
      deliver({ kind: 'sms', to: loginNo, text: code })
      return key
    },

    check(action, loginNo, proof) {
      const msgKey = proof.text('msgKey')
      const sent = codes.get(msgKey)
      const valid = sent && sent.action === action && sent.loginNo === loginNo && sent.until >= now()
      if (valid && sent.code === proof.text('msgCode').trim()) return void codes.delete(msgKey)
      if (sent && --sent.tries <= 0) codes.delete(msgKey)
      throw new ApiError('验证码错误或已过期')
    },
  }
}

export interface Captcha {
  create(): { charset: string; img: string; captchaKey: string }
  /** Refuses a wrong text, which may be corrected. */
  check(key: string, text: string): void
  /** Uses a picture up, once the form that it came with has had its effect. */
  invalidate(key: string): void
}

// Without the characters that one takes for others.
const alphabet = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ'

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
      const drawn = pictures.get(key)
      // Its letters may be read rightly all the same: only another picture helps.
      if (!drawn || drawn.until < now()) throw new ApiError('图形验证码已失效，请换一张')
      if (drawn.text !== text.trim().toUpperCase()) throw new ApiError('图形验证码错误')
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
