import { reactive } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'
import { useRefusal } from '@/composables/answers/use-refusal'
import { useShared } from '@/shared'
import { put } from '@/shared/put'

/** A picture of letters, which proves that a person asks. Its key goes back with what he has read. */
export function useCaptcha() {
  const { api } = useShared()
  const tellRefusal = useRefusal()
  const latest = useLatest()

  const captcha = reactive({
    /** nothing before it has come */
    picture: '',
    /** It belongs to the picture that this page shows, whatever other windows have drawn. */
    captchaKey: '',
    /** as typed */
    captchaCode: '',
    load: () =>
      latest(api.ask('captchaGet', { time: Date.now() }), (answer) => {
        const { data: drawn } = answer
        if (!drawn?.charset?.startsWith('image/')) return tellRefusal(answer)
        captcha.picture = `data:${drawn.charset};base64,${drawn.img}`
        captcha.captchaKey = drawn.captchaKey
      }),
    /** A picture serves once: nobody must read the old one while the next is on its way. */
    renew() {
      put(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
  })
  void captcha.load()
  return captcha
}
