import { reactive } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'

/** A picture of letters, which proves that a person asks. Its key goes back with what he has read. */
export function useCaptcha() {
  const { api } = useShared()
  const showError = useErrorToast()
  const latest = useLatestRequest()

  const captcha = reactive({
    /** nothing before it has come */
    picture: '',
    /** It belongs to the picture that this page shows, whatever other windows have drawn. */
    captchaKey: '',
    /** as typed */
    captchaCode: '',
    load: () =>
      latest(api.request('captchaGet', { time: Date.now() }), (answer) => {
        const { data: drawn } = answer
        if (!drawn?.charset?.startsWith('image/')) return showError(answer)
        captcha.picture = `data:${drawn.charset};base64,${drawn.img}`
        captcha.captchaKey = drawn.captchaKey
      }),
    /** A picture serves once: nobody must read the old one while the next is on its way. */
    reload() {
      assign(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
  })
  void captcha.load()
  return captcha
}
