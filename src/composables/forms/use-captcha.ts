import { reactive } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'

/**
 * Returns the reactive state of a captcha field: a picture of letters, which the user types. The first picture is
 * loaded at once. The form sends `captchaKey` and `captchaCode`. Call `reload` after the server has accepted them, and
 * if the outcome is unknown: each picture is valid for one form only.
 */
export function useCaptcha() {
  const { api } = useShared()
  const showError = useErrorToast()
  const latest = useLatestRequest()

  const captcha = reactive({
    /** data URL of the picture; "" until it has loaded */
    picture: '',
    /** identifies the picture that this page shows; "" until it has loaded */
    captchaKey: '',
    /** the letters as typed */
    captchaCode: '',
    /** Loads another picture. If that fails, shows the error and keeps the present one. */
    load: () =>
      latest(api.request('captchaGet', { time: Date.now() }), (response) => {
        const { data } = response
        if (!data?.charset?.startsWith('image/')) return showError(response)
        captcha.picture = `data:${data.charset};base64,${data.img}`
        captcha.captchaKey = data.captchaKey
      }),
    /**
     * Clears the field and loads another picture. The old picture disappears at once, because it can't be used again.
     */
    reload() {
      assign(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
  })
  void captcha.load()
  return captcha
}
