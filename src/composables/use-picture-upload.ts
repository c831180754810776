import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import type { ChosenPicture, UploadedFile } from '@/shared/records/invoice'
import { once } from './once'
import { useSending } from './use-sending'

export type StoredPicture = UploadedFile & ChosenPicture

/** What each upload by the phone begins with: where pictures go, and in whose name. */
export function useUploadTarget() {
  const { utils } = useShared()
  return async (): Promise<[address: string, token: string, userId: string]> => {
    const [token = '', userId = ''] = await Promise.all([utils.readText('token'), utils.readText('userID')])
    return [utils.uploadAddress(), token, userId]
  }
}

/** Takes pictures of receipts to the company. Both ways answer nothing where none was added; the user knows why. */
export function usePictureUpload() {
  const { native } = usePhone()
  const { api, utils } = useShared()
  const send = useSending()
  const target = useUploadTarget()

  /** Registers pictures by the text that their upload has answered. */
  async function register(uploaded: string): Promise<StoredPicture[] | undefined> {
    const answer = await send(() => api.send('reimUpload', uploaded))
    if (!answer || !answer.data) return undefined
    const ids = answer.data
    return (JSON.parse(uploaded) as UploadedFile[]).map((file, place) => ({
      ...file,
      fileId: ids[place]!,
      resourcePath: utils.pictureAddress(file.fileKey),
    }))
  }

  /** Lets the user choose pictures and stores them, in his order; with those `attached` already there is room for 20. */
  const upload = once(async (attached?: number) => {
    const { result, data } = await native.fileChooser.upload(...(await target()), attached)
    if (result === 'success' && data) {
      let stored = await register(data)
      while (!stored && (await utils.isMeant('图片上传失败，是否重试？', '重试')))
        stored = await register(data)
      return stored
    }
    if (result === 'over') utils.toast('最多只能上传20张发票')
    else if (result !== 'cancel') utils.toast('图片上传失败,请重新上传！')
    return undefined
  })

  return { upload, register }
}
