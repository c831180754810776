import { reactive } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'

/**
 * Returns the reactive state of a captcha field: `picture` shows letters, which the user types into `captchaCode`. The
 * form sends `captchaCode` and `captchaKey`. The first picture is loaded at once. If that fails, a toast shows why, and
 * `picture` stays "".
 * - `load` loads another picture. Call it when the user taps the picture.
 * - `reload` also clears the typed letters. The server accepts each picture only once: call `reload` after it has
 *   accepted one, and if the outcome is unknown.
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
    /** Loads another picture. If that fails, a toast shows why, and the present picture stays. */
    load: () =>
      latest(api.request('captchaGet', { time: Date.now() }), (response) => {
        const { data } = response
        if (!data?.charset?.startsWith('image/')) return showError(response)
        captcha.picture = `data:${data.charset};base64,${data.img}`
        captcha.captchaKey = data.captchaKey
      }),
    /**
     * Clears the typed letters and loads another picture. The old picture disappears at once, because it can't be used
     * again.
     */
    reload() {
      assign(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
  })
  void captcha.load()
  return captcha
}
