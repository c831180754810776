// Takes pictures from the phone to the company's file service.
import { takesSession } from '../deployment'
import { markBusy, unmarkBusy } from '../dialogs/busy'
import type { PageInstance } from '../page'

export interface UploadAnswer {
  result: string
  /** the JSON text of [{fileKey, reimNo}], in the order of the pictures */
  data?: string
}

export interface FileChooser {
  /** "over" when the pictures would be more than 20, with those that are attached already */
  upload(address: string, token: string, userId: string, attached?: number): Promise<UploadAnswer>
  /** Without an address the picture is only taken. */
  openCamera(address?: string, token?: string, userId?: string): Promise<UploadAnswer>
  /** Sends the picture that `saveImg` has made. */
  uploadBill(address: string, token: string, userId: string, path: string): Promise<UploadAnswer>
}

const most = 20

export function createFileChooser(page: PageInstance): FileChooser {
  /** What was just photographed may be nowhere else: those that somebody `chose` can be sent again. */
  async function send(address: string, token: string, pictures: File[], chose = true): Promise<UploadAnswer> {
    if (!takesSession(address)) return { result: 'failed' }
    const body = new FormData()
    for (const picture of pictures) body.append('file', picture)
    const headers = { 'x-auth-token': token }
    markBusy(page, '图片上传中，请稍候')
    const { ok, body: text } = await page.phone
      .http({ method: 'POST', address, headers, body, timeout: 60_000 })
      .finally(() => unmarkBusy(page))
    const question = { message: '图片上传失败，是否重试？', ok: '重试', cancel: '取消' }
    if (!ok && chose && (await page.phone.confirm(question)) === question.ok)
      return send(address, token, pictures)
    const { retCode, data } = ok ? (JSON.parse(text) as { retCode?: string; data?: unknown }) : {}
    return retCode === '200' ? { result: 'success', data: JSON.stringify(data) } : { result: 'failed' }
  }

  return {
    async upload(address, token, _userId, attached = 0) {
      const pictures = await choosePictures({ multiple: true })
      if (!pictures.length) return { result: 'cancel' }
      if (pictures.length + Number(attached) > most) return { result: 'over' }
      return send(address, token, pictures)
    },
    async openCamera(address, token) {
      const pictures = await choosePictures({ camera: true })
      if (!pictures.length) return { result: 'cancel' }
      return address ? send(address, token ?? '', pictures) : { result: 'success' }
    },
    async uploadBill(address, token, _userId, path) {
      if (!path.startsWith('blob:')) return { result: 'failed' }
      const picture = await (await fetch(path)).blob()
      URL.revokeObjectURL(path)
      return send(address, token, [new File([picture], 'bill.png', { type: picture.type })], false)
    },
  }
}

/** The browser's own chooser; an empty list when it is closed without a choice. */
export function choosePictures({ multiple = false, camera = false } = {}): Promise<File[]> {
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept: 'image/*', multiple })
  if (camera) input.setAttribute('capture', 'environment')
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  })
}
