import { reactive } from 'vue'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useShared } from '@/shared'
import { assign } from '@/shared/assign'

/**
 * Returns a reactive object for a captcha field. The form shows `picture`, binds the text field to `captchaCode`, and
 * sends `captchaCode` and `captchaKey`.
 *
 * The first picture is loaded at once. Until it has loaded, `picture` and `captchaKey` are "". If loading fails, a
 * toast shows why. When the user submits the form without a `captchaKey`, call `load` instead of sending the form.
 * - `load` loads another picture. Call it when the user taps the picture. If loading fails, the old picture stays.
 * - `reload` also clears the typed letters, and removes the old picture at once. Call it after a successful request,
 *   and if the outcome is unknown: the server accepts each picture only once.
 *
 * After wrong letters or another refusal, call neither function: the user can try again with the same picture.
 */
export function useCaptcha() {
  const { api } = useShared()
  const showError = useErrorToast()
  const latest = useLatestRequest()

  const captcha = reactive({
    /** data URL of the captcha's picture; "" until the picture has loaded */
    picture: '',
    /** the server's key for the captcha's picture; "" until the picture has loaded */
    captchaKey: '',
    /** the letters that the user has typed */
    captchaCode: '',
    load: () =>
      latest(api.request('captchaGet', { time: Date.now() }), (response) => {
        const { data } = response
        if (!data?.charset?.startsWith('image/')) return showError(response)
        captcha.picture = `data:${data.charset};base64,${data.img}`
        captcha.captchaKey = data.captchaKey
      }),
    reload() {
      assign(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
  })
  void captcha.load()
  return captcha
}
