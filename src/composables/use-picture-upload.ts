import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { ChosenPicture, UploadedFile } from '@/shared/records/invoice'
import { once } from './once'
import { useBusy } from './use-busy'
import { useRefusal } from './use-refusal'

export type StoredPicture = UploadedFile & ChosenPicture

/** Takes pictures of receipts to the company. Both ways answer nothing where none was added; the user knows why. */
export function usePictureUpload() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const tellRefusal = useRefusal()

  /** Registers pictures by the text that their upload has answered. */
  async function register(uploaded: string): Promise<StoredPicture[] | undefined> {
    const answer = await busy(api.ask('reimUpload', uploaded))
    const { retCode, data: ids } = answer
    if (retCode !== '200' || !ids) {
      tellRefusal(answer)
      return undefined
    }
    return (JSON.parse(uploaded) as UploadedFile[]).map((file, place) => ({
      ...file,
      fileId: ids[place]!,
      resourcePath: utils.pictureAddress(file.fileKey),
    }))
  }

  /** Lets the user choose pictures and stores them, in his order; with those `attached` already there is room for 20. */
  const upload = once(async (attached?: number) => {
    const [token = '', userId = ''] = await Promise.all([utils.readText('token'), utils.readText('userID')])
    const { result, data } = await native.fileChooser.upload(utils.uploadAddress(), token, userId, attached)
    if (result === 'success' && data) return register(data)
    if (result === 'over') utils.toast('最多只能上传20张发票')
    else if (result !== 'cancel') utils.toast('图片上传失败,请重新上传！')
    return undefined
  })

  return { upload, register }
}
