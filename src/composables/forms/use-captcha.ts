import { reactive } from 'vue'
import { assign } from '#domain/assign'
import { useErrorToast } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { ignoreWhileRunning } from '@/composables/screen/ignore-while-running'
import { useShared } from '@/shared'

export type Captcha = ReturnType<typeof useCaptcha>

/**
 * Returns a reactive object for a captcha field, and loads the first picture. The form shows `picture`, binds the text
 * field to `captchaCode`, and sends `captchaCode` and `captchaKey`.
 */
export function useCaptcha() {
  const { api } = useShared()
  const showError = useErrorToast()
  const latest = useLatestRequest()
  const reloadOnce = ignoreWhileRunning(() => captcha.reload())

  const captcha = reactive({
    /** data URL of the captcha's picture; "" until the picture has loaded */
    picture: '',
    /** the server's key for the captcha's picture; "" until the picture has loaded */
    captchaKey: '',
    /** the letters that the user has typed */
    captchaCode: '',
    /**
     * Loads another picture. Call it when the user taps the picture. If loading fails, a toast shows why, and the old
     * picture stays.
     */
    load: () =>
      latest(api.request('captchaGet', { time: Date.now() }), (response) => {
        const { data } = response
        if (!data?.charset?.startsWith('image/')) return showError(response)
        captcha.picture = `data:${data.charset};base64,${data.img}`
        captcha.captchaKey = data.captchaKey
      }),
    /**
     * Removes the picture and the typed letters at once, and loads another picture. Call it after a successful request,
     * and if the outcome is unknown: the server accepts each picture only once. After wrong letters or another refusal,
     * don't call it: the user can try again with the same picture.
     */
    reload() {
      assign(captcha, { picture: '', captchaKey: '', captchaCode: '' })
      return captcha.load()
    },
    /**
     * If there is no picture yet, clears the typed letters and loads the picture again. Call it before you validate the
     * form. Does not repeat a pending request, so that taps don't delay the picture.
     */
    loadMissing(): void {
      if (captcha.captchaKey) return
      captcha.captchaCode = ''
      void reloadOnce()
    },
  })
  void reloadOnce()
  return captcha
}
