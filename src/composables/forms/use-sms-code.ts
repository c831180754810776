import { ref } from 'vue'
import { useCountDown } from '@/composables/screen/use-count-down'
import { isOutcomeUnknown } from '@/composables/sending/outcomes'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared, type ResponseRecord } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import type { SmsPurpose } from '@/shared/codes/sign-in'

interface SmsCodeOptions {
  action: SmsPurpose
  /**
   * the storage key under which the `msgKey` of the last code is kept, also for later visits to the page. The next
   * request for a code sends this `msgKey` too.
   */
  key: 'msgKey' | 'paymsgKey' | 'phonemsgKey'
  /** how long the user has to wait for another code */
  seconds: 60 | 120
  /**
   * when the countdown of `seconds` starts. 'tap': when the user taps, even if no code is sent. 'sent': only once a
   * code was sent.
   */
  from: 'tap' | 'sent'
}

/**
 * For forms with an SMS code, which proves that a mobile number belongs to the user. For each code the server returns a
 * key, the `msgKey`. The form has to send the code with its key.
 * - `requestCode(loginNo)` makes the server send a code to the mobile number `loginNo`, and shows the result as a
 *   toast. It resolves to true if the code was sent, to undefined if it wasn't, and to false if the outcome is unknown.
 *   Forms with a captcha pass `{ captchaCode, captchaKey }` as the second argument.
 * - `remain`, a ref, has the seconds until the user can request another code. Until then `requestCode` only shows a
 *   toast. `remain` is undefined if the user can request a code now.
 * - `prove(run)` calls `run(msgKey)` with the key of the last code, even if the code was requested on an earlier visit
 *   to the page. `run` has to send the form with this key, and `prove` resolves to the response. If no code was
 *   requested, it doesn't call `run`, and resolves to a refusal whose `retMsg` tells the user to request a code.
 * - `msgKey`, a ref, has the key of the last code that was requested on this visit, "" before that.
 *
 * `action` says what the code is for, and `key` is the storage key of `msgKey`. The user has to wait `seconds` for
 * another code, counted from the tap or from the sending of the code (`from`).
 */
export function useSmsCode({ action, key, seconds, from }: SmsCodeOptions) {
  const { api, utils } = useShared()
  const runAction = useServerAction()

  /** the seconds until the user can request another code; undefined if they can now */
  const remain = ref<number>()
  let start = 0
  /** the key of the last code that was requested on this visit to the page; "" before that */
  const msgKey = ref('')
  /**
   * Resolves to the key of the last SMS code, or to "" if there is none. If no code was requested on this visit to the
   * page, the key of an earlier visit is used: the user may have received that code only now.
   */
  const lastKey = async () => msgKey.value || ((await utils.readText(key)) ?? '')

  const startCountDown = useCountDown(() => {
    // Calculate the seconds from the clock, because timers stop while a phone sleeps. If the clock was set back, start
    // the countdown again.
    start = Math.min(start, Date.now())
    const left = seconds - Math.round((Date.now() - start) / 1000)
    remain.value = left < 0 ? undefined : left
    return left >= 0
  })
  function wait(since = Date.now()) {
    start = since
    startCountDown()
  }

  return {
    remain,
    msgKey,
    /**
     * Calls `run` with the key of the last code, and resolves to its response. If no code was requested, resolves to a
     * refusal that tells the user to request one.
     */
    async prove<T>(run: (msgKey: string) => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
      const lastMsgKey = await lastKey()
      return lastMsgKey ? run(lastMsgKey) : { retCode: RetCode.refused, retMsg: '请先获取短信验证码' }
    },
    /**
     * Requests a code for a mobile number. While `remain` is set, sends nothing. Resolves to
     * - true if the code was sent;
     * - undefined if it wasn't, and the user has read why;
     * - false if the outcome is unknown. Even if the code arrives, the user has to request it again: its key is
     *   missing.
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

      let isUnknown = false
      async function run() {
        const response = await api.requestSilently('sendCode', {
          action,
          loginNo,
          ...captcha,
          msgKey: await lastKey(),
        })
        // The response's data is the `msgKey`, which has to be sent with the SMS code. A success without it counts as a
        // lost response.
        const isKeyMissing = response.retCode === RetCode.ok && !response.data
        const checked = isKeyMissing ? { retCode: RetCode.noResponse } : response
        isUnknown = isOutcomeUnknown(checked)
        return checked
      }
      const sent = await runAction(run, {
        msg: '正在获取验证码，请稍候',
        isRepeatable: true,
        unknownOutcome: '结果未知，请稍后重新获取验证码',
      })
      if (!sent?.data) {
        // If the outcome is unknown, end the countdown, so that the user can retry at once. The server repeats its
        // response to an identical request, with the key of the code that it may have sent. Requests with a captcha are
        // never identical, so for them the countdown goes on.
        if (isUnknown && !captcha.captchaKey) wait(0)
        return isUnknown ? false : undefined
      }
      utils.toast('验证码已发送')
      msgKey.value = sent.data
      void utils.write(key, sent.data)
      if (from === 'sent') wait()
      return true
    },
  }
}
