import { ref } from 'vue'
import { useCountDown } from '@/composables/screen/use-count-down'
import { isOutcomeUnknown } from '@/composables/sending/outcomes'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import type { SmsPurpose } from '@/shared/codes/sign-in'

interface SmsCodeOptions {
  action: SmsPurpose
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
  const runAction = useServerAction()

  /** seconds left to wait; undefined when nobody has to */
  const remain = ref<number>()
  let start = 0
  /** of the last code that was sent from here */
  const msgKey = ref('')
  /** The same, or that of an earlier visit: its code may have come meanwhile. */
  const lastKey = async () => msgKey.value || ((await utils.readText(key)) ?? '')

  const tick = useCountDown(() => {
    // By the clock: a phone that sleeps lets no timer run. Where it is set back, the wait begins anew.
    start = Math.min(start, Date.now())
    const left = seconds - Math.round((Date.now() - start) / 1000)
    remain.value = left < 0 ? undefined : left
    return left >= 0
  })
  function wait(since = Date.now()) {
    start = since
    tick()
  }

  return {
    remain,
    msgKey,
    /** Has something done that the last code proves: it goes out with the key of that code. */
    async prove<T>(run: (msgKey: string) => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
      const known = await lastKey()
      return known ? run(known) : { retCode: RetCode.refused, retMsg: '请先获取短信验证码' }
    },
    /**
     * Sends a code to a number. Answers nothing when none was sent: the user knows why. False when one may have been
     * sent, but nobody has its key.
     */
    async requestCode(
      loginNo: string,
      captcha = { captchaCode: '', captchaKey: '' },
    ): Promise<boolean | undefined> {
      if (remain.value !== undefined) {
        utils.toast(`请在${seconds / 60}分钟之后重试`)
        return undefined
      }
      if (from === 'tap') wait()

      let isUnheard = false
      async function run() {
        const answer = await api.requestSilently('sendCode', {
          action,
          loginNo,
          ...captcha,
          msgKey: await lastKey(),
        })
        // Without its key a code that was sent is of no use.
        const heard = answer.retCode === RetCode.ok && !answer.data ? { retCode: RetCode.noResponse } : answer
        isUnheard = isOutcomeUnknown(heard)
        return heard
      }
      const sent = await runAction(run, {
        msg: '正在获取验证码，请稍候',
        isRepeatable: true,
        unknownOutcome: '结果未知，请稍后重新获取验证码',
      })
      if (!sent || !sent.data) {
        // The same again has the first answer, and the code that came serves. With another picture it is another wish.
        if (isUnheard && !captcha.captchaKey) wait(0)
        return isUnheard ? false : undefined
      }
      utils.toast('验证码已发送')
      msgKey.value = sent.data
      void utils.write(key, sent.data)
      if (from === 'sent') wait()
      return true
    },
  }
}
