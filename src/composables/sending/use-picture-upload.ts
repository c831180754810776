import { usePhone } from '@/phone'
import type { MaybePromise, UploadResult } from '@/phone/native/file-chooser'
import { RetCode } from '#domain/codes/ret-code'
import type { UploadedFile } from '#domain/records/invoice'
import type { ResponseRecord } from '#domain/records/response'
import { maxPictures } from '#domain/rules/limits'
import type { ChosenPicture } from '@/between-pages/invoices'
import { reasonIn } from '@/composables/data/use-error-toast'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared, type Utils } from '@/shared'
import { isOutcomeUnknown } from './outcomes'

/** A picture that is registered at the server, with the address from which it is shown. */
export type StoredPicture = UploadedFile & ChosenPicture

/**
 * Prepares the pictures of a record or claim, so that the page can show them: replaces the file key in `resourcePath`
 * by the picture's address. Returns `[]` for undefined.
 */
export const shownPictures = (
  pictures: readonly ChosenPicture[] | undefined,
  { pictureAddress }: Pick<Utils, 'pictureAddress'>,
): ChosenPicture[] =>
  (pictures ?? []).map(({ fileId, resourcePath }) => ({ fileId, resourcePath: pictureAddress(resourcePath) }))

/** A native function that uploads pictures: chosen files, a photo or a screenshot. */
type UploadMethod = (address: string, token: MaybePromise, userId: MaybePromise) => Promise<UploadResult>

/**
 * Returns a function that uploads pictures, but doesn't register them as receipts: `upload(method, failureText)`. Pass
 * its result to `register` of `usePictureUpload`, or use `upload` or `photograph` there to do both at once. If `method`
 * opens the file chooser or the camera, call `upload` while a tap is handled: browsers open them only then.
 *
 * `upload` resolves to the JSON text of the uploaded files, to "" if there are none, and to undefined if the user chose
 * no picture or has to sign in again. If the server has refused pictures or the upload has failed, a toast has shown
 * the reason, or `failureText` if the reason is unknown.
 */
export function useUpload() {
  const { api, utils } = useShared()
  return async (
    method: UploadMethod,
    failureText = '图片上传失败,请重新上传！',
  ): Promise<string | undefined> => {
    const text = async (key: 'token' | 'userID') => (await utils.readText(key)) ?? ''
    // Don't wait for the token here: browsers open the file chooser only during the tap.
    const token = text('token')
    const { result, data = '', retCode, retMsg } = await method(utils.uploadAddress(), token, text('userID'))
    if (result === 'cancel') return undefined
    if (retCode === RetCode.signedOut) {
      await api.handleExpiredSession(await token)
      return undefined
    }
    if (result === 'over') utils.toast(`最多只能上传${maxPictures}张发票`)
    else if (result !== 'success') utils.toast(retMsg || failureText)
    else if (retMsg) utils.toast(`部分图片未上传：${retMsg}`)
    return result === 'success' ? data : ''
  }
}

/**
 * Uploads pictures of receipts and registers them at the server. Each function resolves to the registered pictures, in
 * the order in which they were chosen, or to undefined if there are none.
 *
 * Call `upload` and `photograph` while a tap is handled: browsers open the file chooser and the camera only then. After
 * an error, both have shown a message.
 */
export function usePictureUpload() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const upload = useUpload()

  const requestRegistration = (uploaded: string) => api.requestSilently('reimUpload', uploaded)
  const registeredPictures = (uploaded: string, { data: ids }: ResponseRecord<string[]>) =>
    ids
      ? (JSON.parse(uploaded) as UploadedFile[]).map((file, index): StoredPicture => ({
          ...file,
          fileId: ids[index]!,
          resourcePath: utils.pictureAddress(file.fileKey),
        }))
      : undefined

  /**
   * Registers uploaded pictures, and shows a message if that fails. After a lost response the user can retry: the
   * server recognises pictures that it has already registered.
   */
  async function registerOrRetry(uploaded: string): Promise<StoredPicture[] | undefined> {
    let response = await requestRegistration(uploaded)
    while (isOutcomeUnknown(response)) {
      if (!(await utils.confirm('图片上传结果未知，是否重试？', '重试'))) {
        utils.toast('图片上传结果未知，如未找到该图片，请重新上传')
        return undefined
      }
      const retry = await requestRegistration(uploaded)
      // If the phone is offline, the retry isn't sent: the outcome of the earlier request is still unknown.
      if (!retry.isUnsent) response = retry
    }
    const pictures = registeredPictures(uploaded, response)
    if (!pictures && response.retCode !== RetCode.signedOut)
      utils.toast(reasonIn(response) || '图片上传失败,请重新上传！')
    return pictures
  }

  async function store(method: UploadMethod): Promise<StoredPicture[] | undefined> {
    const uploaded = await upload(method)
    return uploaded ? busy(registerOrRetry(uploaded), '正在保存图片，请稍候') : undefined
  }

  return {
    /**
     * Lets the user choose pictures. `attached` is the number of pictures that the form has already: if the form would
     * have more than `maxPictures`, nothing is uploaded.
     */
    upload: (attached?: number) =>
      store((...target) => native.fileChooser.upload(...target, attached, maxPictures)),
    /** Lets the user take a photo. */
    photograph: () => store(native.fileChooser.openCamera),
    /**
     * Registers pictures that were uploaded with `useUpload`: `uploaded` is the result of that upload. After an error,
     * the caller has to show a message.
     */
    register: async (uploaded: string) =>
      registeredPictures(uploaded, await busy(requestRegistration(uploaded))),
  }
}
