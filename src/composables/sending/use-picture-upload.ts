import { usePhone } from '@/phone'
import type { MaybePromise, UploadAnswer } from '@/phone/native/file-chooser'
import { reasonIn } from '@/composables/data/use-error-toast'
import { maxPictures } from '@/rules/limits'
import { useShared, type ResponseRecord, type Utils } from '@/shared'
import { RetCode } from '@/shared/codes/ret-code'
import type { ChosenPicture, UploadedFile } from '@/shared/records/invoice'
import { isOutcomeUnknown } from './outcomes'
import { useBusy } from './use-busy'

export type StoredPicture = UploadedFile & ChosenPicture

/** Pictures as the server names them, by their file keys, with the addresses that they are shown from. */
export const shownPictures = (
  pictures: readonly ChosenPicture[] | undefined,
  { pictureAddress }: Pick<Utils, 'pictureAddress'>,
): ChosenPicture[] =>
  (pictures ?? []).map(({ fileId, resourcePath }) => ({ fileId, resourcePath: pictureAddress(resourcePath) }))

/** One of the phone's ways to take pictures to the company. */
type UploadMethod = (address: string, token: MaybePromise, userId: MaybePromise) => Promise<UploadAnswer>

/**
 * Has the phone upload pictures, and answers the text for their registration: "" where none has arrived, by then the
 * user knows why. Nothing where he has chosen none, or has to sign in first.
 */
export function useUpload() {
  const { api, utils } = useShared()
  return async (way: UploadMethod, failure = '图片上传失败,请重新上传！'): Promise<string | undefined> => {
    const text = async (key: 'token' | 'userID') => (await utils.readText(key)) ?? ''
    const token = text('token')
    const { result, data = '', retCode, retMsg } = await way(utils.uploadAddress(), token, text('userID'))
    if (result === 'cancel') return undefined
    if (retCode === RetCode.signedOut) {
      await api.signedOut(await token)
      return undefined
    }
    if (result === 'over') utils.toast(`最多只能上传${maxPictures}张发票`)
    else if (retMsg || result !== 'success') utils.toast(retMsg || failure)
    return result === 'success' ? data : ''
  }
}

/** Takes pictures of receipts to the company. Each way answers nothing where none was added; the user knows why. */
export function usePictureUpload() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const upload = useUpload()

  const ask = (uploaded: string) => api.requestSilently('reimUpload', uploaded)
  /** The pictures of an upload, by the text that it has answered, once the server has registered them. */
  const registered = (uploaded: string, { data: ids }: ResponseRecord<string[]>) =>
    ids
      ? (JSON.parse(uploaded) as UploadedFile[]).map((file, place): StoredPicture => ({
          ...file,
          fileId: ids[place]!,
          resourcePath: utils.pictureAddress(file.fileKey),
        }))
      : undefined

  /** What was sent without an answer can be sent again: the server knows pictures that it has registered. */
  async function register(uploaded: string): Promise<StoredPicture[] | undefined> {
    let answer = await ask(uploaded)
    while (isOutcomeUnknown(answer)) {
      if (!(await utils.confirm('图片上传结果未知，是否重试？', '重试'))) {
        utils.toast('图片上传结果未知，请在发票管理中查看')
        return undefined
      }
      answer = await ask(uploaded)
    }
    const pictures = registered(uploaded, answer)
    if (!pictures && answer.retCode !== RetCode.signedOut)
      utils.toast(reasonIn(answer) || '图片上传失败,请重新上传！')
    return pictures
  }

  async function store(way: UploadMethod): Promise<StoredPicture[] | undefined> {
    const uploaded = await upload(way)
    return uploaded ? busy(register(uploaded), '正在保存图片，请稍候') : undefined
  }

  return {
    /** Lets the user choose pictures and stores them, in his order. Those `attached` already count towards the limit. */
    upload: (attached?: number) =>
      store((...target) => native.fileChooser.upload(...target, attached, maxPictures)),
    /** The same for a picture that he takes now. */
    photograph: () => store(native.fileChooser.openCamera),
    /** Registers what has been uploaded before, and leaves it to the page to speak of a failure. */
    register: async (uploaded: string) => registered(uploaded, await busy(ask(uploaded))),
  }
}
