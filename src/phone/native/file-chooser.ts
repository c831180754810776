// Uploads pictures from the phone to the company's file service.
import { isOnApiServer } from '../deployment'
import { createDialogs } from '../dialogs'
import { markBusy } from '../dialogs/busy'
import { http } from '../http'
import type { PageInstance } from '../page'
import { queueTurn } from '../turns'
import { makeSmall } from './small-picture'

export interface UploadResult {
  /**
   * - "success": at least one picture was uploaded.
   * - "failed": no picture was uploaded, or the session has ended.
   * - "over": the form would have too many pictures, so none was uploaded.
   * - "cancel": the user has chosen no picture. Some browsers don't report this: the promise then never resolves.
   */
  result: 'success' | 'failed' | 'over' | 'cancel'
  /** the JSON text of [{ fileKey, reimNo }], with an item for each uploaded picture */
  data?: string
  /** "401" if the session has ended */
  retCode?: '401'
  /** the server's reason if it has refused a picture. Other pictures may have been uploaded. */
  retMsg?: string
}

/** The response of the file service to the upload of one picture. */
interface UploadResponse {
  /** "200": the picture was stored; "400": it was refused; "401": there is no valid session */
  retCode: '200' | '400' | '401'
  retMsg: string
  data: unknown[]
}

/**
 * A text, or a promise of it if the text is still loading when the user taps. Don't await the promise before you pass
 * it: browsers open the file chooser only while they handle the tap.
 */
export type MaybePromise = string | Promise<string>

export interface FileChooser {
  /**
   * Lets the user choose pictures, and uploads them to `address`, which must be on the company's API server. Shows the
   * busy indicator meanwhile, and asks the user whether to retry if the outcome is unknown. Call `upload` while a tap
   * is handled: browsers don't open the file chooser at other times.
   *
   * `token` is the session token, and `userId` is unused. `attached` is the number of pictures that the form has
   * already, and `max` the maximum for the whole form.
   */
  upload(
    address: string,
    token: MaybePromise,
    userId: MaybePromise,
    attached?: number,
    max?: number,
  ): Promise<UploadResult>
  /**
   * Like `upload`, but lets the user take a photo. Without `address`, the photo isn't uploaded, and the `result` is
   * "success".
   */
  openCamera(address?: string, token?: MaybePromise, userId?: MaybePromise): Promise<UploadResult>
  /**
   * Uploads the picture of a page, without offering a retry. `path` is the address that `activity.saveImg` has
   * returned, and can be used only once. For the other parameters, see `upload`. On iOS, call `screenShot.screenShot`
   * instead.
   */
  uploadBill(address: string, token: MaybePromise, userId: MaybePromise, path: string): Promise<UploadResult>
}

export function createFileChooser(page: PageInstance): FileChooser {
  /** Uploads one picture. If `retCode` isn't "200", "400" or "401", the outcome is unknown. */
  async function uploadOne(
    address: string,
    token: MaybePromise,
    picture: File,
  ): Promise<Partial<UploadResponse>> {
    const file = await makeSmall(picture)
    // A retry can't help if the file was deleted or changed, or if it is in a cloud that can't be reached.
    const isReadable = await file.arrayBuffer().then(
      () => true,
      () => false,
    )
    if (!isReadable) return { retCode: '400', retMsg: '无法读取图片，请先保存到手机，再重新选择' }
    const body = new FormData()
    body.append('file', file)
    const headers = { 'x-auth-token': await token }
    const response = await http({ method: 'POST', address, headers, body, timeout: 60_000 })
    if (response.status === 401) return { retCode: '401' }
    // Many proxies allow only 1 MB. Another try wouldn't help.
    if (response.status === 413) return { retCode: '400', retMsg: '图片过大，无法上传' }
    return response.ok ? parseResponse(response.body) : {}
  }

  /**
   * Uploads pictures one after the other, and stops if the outcome of an upload is unknown. If `offersRetry` is true,
   * the user can retry this upload and then continue.
   */
  async function uploadAll(
    address: string,
    token: MaybePromise,
    pictures: File[],
    offersRetry = true,
  ): Promise<UploadResult> {
    if (!isOnApiServer(address)) return { result: 'failed' }
    const waiting = [...pictures]
    const uploaded: unknown[] = []
    let retMsg: string | undefined
    let unmark = () => {}
    try {
      while (waiting[0]) {
        const position = pictures.length - waiting.length + 1
        const count = pictures.length > 1 ? `（${position}/${pictures.length}）` : ''
        unmark()
        unmark = markBusy(page, 'uploading', `图片上传中${count}，请稍候`)
        const response = await uploadOne(address, token, waiting[0])
        if (response.retCode === '401') return { result: 'failed', retCode: '401' }
        if (response.retCode === '200' && Array.isArray(response.data)) uploaded.push(...response.data)
        else if (response.retCode === '400') retMsg = response.retMsg
        else if (offersRetry && (await confirmRetry(uploaded.length && waiting.length))) continue
        else break
        waiting.shift()
      }
    } finally {
      // Keep the busy indicator until the page has handled the result, so that the user can't tap too early.
      queueTurn(() => queueTurn(unmark))
    }
    return uploaded.length
      ? { result: 'success', data: JSON.stringify(uploaded), retMsg }
      : { result: 'failed', retMsg }
  }

  async function confirmRetry(missing: number): Promise<boolean> {
    const message = missing ? `还有${missing}张图片未上传，是否重试？` : '图片上传失败，是否重试？'
    return (await createDialogs(page).confirm({ message, ok: '重试' })) === '重试'
  }

  return {
    async upload(address, token, _userId, attached = 0, max = Infinity) {
      const pictures = await choosePictures({ multiple: true })
      if (!pictures.length) return { result: 'cancel' }
      if (pictures.length + Number(attached) > max) return { result: 'over' }
      return uploadAll(address, token, pictures)
    },
    async openCamera(address, token) {
      const pictures = await choosePictures({ camera: true })
      if (!pictures.length) return { result: 'cancel' }
      return address ? uploadAll(address, token ?? '', pictures) : { result: 'success' }
    },
    async uploadBill(address, token, _userId, path) {
      if (!path.startsWith('blob:')) return { result: 'failed' }
      const picture = await (await fetch(path)).blob()
      URL.revokeObjectURL(path)
      return uploadAll(address, token, [new File([picture], 'bill.png', { type: picture.type })], false)
    },
  }
}

/**
 * Parses the text of a response. Returns {} if it isn't JSON. Converts `retCode` to text, because the service may send
 * it as a number.
 */
function parseResponse(text: string): Partial<UploadResponse> {
  try {
    const response = JSON.parse(text) as UploadResponse | null
    return response ? { ...response, retCode: String(response.retCode) as UploadResponse['retCode'] } : {}
  } catch {
    return {}
  }
}

/** The file chooser that was opened last. This variable also keeps `input` from being garbage-collected. */
let lastChooser: { input: HTMLInputElement; opened: number } | undefined
/** A second tap within this time (ms) is part of a double tap. */
const doubleTap = 1000

/**
 * Opens the browser's file chooser, or the camera if `camera` is true. Resolves to the chosen pictures, or to [] if the
 * user chooses none. The user can choose several pictures only if `multiple` is true.
 *
 * Call it while a tap is handled, before any `await`: browsers don't open the file chooser at other times. The second
 * tap of a double tap doesn't open another file chooser, and its call resolves to []. Some browsers don't report that
 * the user has closed the file chooser without a choice. The promise then never resolves.
 */
export function choosePictures({ multiple = false, camera = false } = {}): Promise<File[]> {
  if (lastChooser && performance.now() - lastChooser.opened < doubleTap) return Promise.resolve([])
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept: 'image/*', multiple })
  if (camera) input.setAttribute('capture', 'environment')
  lastChooser = { input, opened: performance.now() }
  return new Promise((resolve) => {
    const close = () => {
      lastChooser = undefined
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', close)
    input.addEventListener('cancel', close)
    input.click()
  })
}
