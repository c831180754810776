import { ref } from 'vue'
import { RetCode } from '#domain/codes/ret-code'
import { SmsPurpose } from '#domain/codes/sign-in'
import type { ResponseRecord } from '#domain/records/response'
import { useCountDown } from '@/composables/screen/use-count-down'
import { useServerAction } from '@/composables/sending/use-server-action'
import { useShared } from '@/shared'
import type { Captcha } from './use-captcha'

interface CodeSettings {
  /** the storage key under which the last `msgKey` is kept for later visits */
  key: 'msgKey' | 'paymsgKey' | 'phonemsgKey'
  /** how long the user has to wait until they can request another code */
  seconds: 60 | 120
  /** when this wait begins: with the user's tap, even if no code is sent, or only once a code was sent */
  from: 'tap' | 'sent'
}

const settings: Record<SmsPurpose, CodeSettings> = {
  [SmsPurpose.password]: { key: 'msgKey', seconds: 60, from: 'sent' },
  [SmsPurpose.payPassword]: { key: 'paymsgKey', seconds: 60, from: 'tap' },
  [SmsPurpose.mobile]: { key: 'phonemsgKey', seconds: 120, from: 'tap' },
}

/**
 * For forms in which an SMS code proves that a mobile number belongs to the user. For each code the server returns a
 * key, the `msgKey`. The form has to send this key together with the code.
 */
export function useSmsCode(purpose: SmsPurpose) {
  const { key, seconds, from } = settings[purpose]
  const { api, utils } = useShared()
  const runAction = useServerAction()

  const remain = ref<number>()
  let waitsUntil = 0
  const msgKey = ref('')
  const lastKey = async () => msgKey.value || ((await utils.readText(key)) ?? '')

  // Calculate the seconds from the clock, because timers stop while a phone sleeps.
  const startCountDown = useCountDown(() => {
    const left = Math.round((waitsUntil - Date.now()) / 1000)
    remain.value = left < 0 ? undefined : left
    return left >= 0
  })
  function wait() {
    waitsUntil = Date.now() + seconds * 1000
    startCountDown()
  }

  return {
    /** the seconds until the user can request another code; undefined if they can now */
    remain,
    /**
     * the key of the last code that the user has requested since this page opened; "" before that. `prove` also accepts
     * a code from an earlier visit: if a form mustn't accept one, send this key instead.
     */
    msgKey,
    /**
     * Sends the form with the key of the last code, even from an earlier visit:
     * `prove((msgKey) => api.requestSilently('modifyPwd', { ...form, msgKey }))`. If no code was ever requested, sends
     * nothing, and resolves to a refusal that tells the user to request a code.
     */
    async prove<T>(run: (msgKey: string) => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
      const lastMsgKey = await lastKey()
      return lastMsgKey ? run(lastMsgKey) : { retCode: RetCode.refused, retMsg: '请先获取短信验证码' }
    },
    /**
     * Makes the server send a code to the mobile number `loginNo`, and shows the result as a toast. Resolves to whether
     * the code was sent. If that is unknown, the user has to request the code again, and the `captcha` is replaced: the
     * server accepts each captcha only once.
     */
    async requestCode(loginNo: string, captcha?: Captcha): Promise<boolean> {
      if (remain.value !== undefined) {
        utils.toast(`请在${seconds / 60}分钟之后重试`)
        return false
      }
      if (from === 'tap') wait()

      const { captchaCode = '', captchaKey = '' } = captcha ?? {}
      const request = { action: purpose, loginNo, captchaCode: utils.trim(captchaCode), captchaKey }
      async function send() {
        const response = await api.requestSilently('sendCode', { ...request, msgKey: await lastKey() })
        // The response's data is the `msgKey`. Without this key the code is useless, so treat a success without data
        // like a lost response.
        return response.retCode === RetCode.ok && !response.data ? { retCode: RetCode.noResponse } : response
      }
      const sent = await runAction(send, {
        msg: '正在获取验证码，请稍候',
        isRepeatable: true,
        unknownOutcome: '结果未知，请稍后重新获取验证码',
        reload(state) {
          if (state !== 'unknown') return
          if (captcha) return captcha.reload()
          // The server repeats its response to the same request, so the user needn't wait.
          waitsUntil = 0
          startCountDown()
        },
      })
      if (!sent?.data) return false
      utils.toast('验证码已发送')
      msgKey.value = sent.data
      void utils.write(key, sent.data)
      if (from === 'sent') wait()
      return true
    },
  }
}
