import { ref } from 'vue'
import { useShared } from '@/shared'
import { once } from './once'
import { useCountDown } from './use-count-down'
import { useRefusal } from './use-refusal'

interface SmsCodeOptions {
  /** what the code is for: "2" the sign-in password, "4" the payment password, "5" another mobile number */
  action: '2' | '4' | '5'
  /** where the key of the last code is kept; it goes back with the next request */
  key: 'msgKey' | 'paymsgKey' | 'phonemsgKey'
  /** how long a user waits for another one */
  seconds: 60 | 120
  /** whether he waits from his tap on, whatever comes of it, or only once a code was sent */
  from: 'tap' | 'sent'
}

/** A code that proves, by SMS, whose number it is; and the wait until another one can be asked for. */
export function useSmsCode({ action, key, seconds, from }: SmsCodeOptions) {
  const { api, utils } = useShared()
  const tellRefusal = useRefusal()

  /** seconds left to wait; undefined when nobody has to */
  const remain = ref<number>()
  let start = 0
  const tick = useCountDown(() => {
    // By the clock: a phone that sleeps lets no timer run.
    const left = seconds - Math.round((Date.now() - start) / 1000)
    remain.value = left < 0 ? undefined : left
    return left >= 0
  })
  function wait() {
    start = Date.now()
    tick()
  }

  const send = once(async (loginNo: string, captcha: { captchaCode: string; captchaKey: string }) => {
    const msgKey = (await utils.readText(key)) ?? ''
    const answer = await api.ask('sendCode', { action, loginNo, ...captcha, msgKey })
    const { retCode, data } = answer
    if (retCode !== '200' || !data) {
      tellRefusal(answer)
      return undefined
    }
    utils.toast('验证码已发送')
    void utils.write(key, data)
    if (from === 'sent') wait()
    return data
  })

  return {
    remain,
    /** Sends a code to a number. Answers its key, or nothing when none was sent: the user knows why. */
    async ask(loginNo: string, captcha = { captchaCode: '', captchaKey: '' }): Promise<string | undefined> {
      if (remain.value !== undefined) {
        utils.toast(`请在${seconds / 60}分钟之后重试`)
        return undefined
      }
      if (from === 'tap') wait()
      return send(loginNo, captcha)
    },
  }
}
