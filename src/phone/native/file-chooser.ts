// Takes pictures from the phone to the company's file service.
import { takesSession } from '../deployment'
import { createDialogs } from '../dialogs'
import { markWork, unmarkBusy } from '../dialogs/busy'
import { http } from '../http'
import type { PageInstance } from '../page'
import { queueTurn } from '../turns'
import { makeSmall } from './small-picture'

export interface UploadAnswer {
  result: 'success' | 'failed' | 'over' | 'cancel'
  /** the JSON text of [{fileKey, reimNo}], in the order of the pictures */
  data?: string
  /** "401" when the session has ended */
  retCode?: '401'
  /** why a picture was refused; others may have been kept */
  retMsg?: string
}

/** What the file service answers. */
interface Kept {
  /** kept, refused, or asked without a session */
  retCode: '200' | '400' | '401'
  retMsg: string
  data: unknown[]
}

/** What may still be on its way at the tap: a chooser that waited for it would never open. */
export type MaybePromise = string | Promise<string>

export interface FileChooser {
  /** "over" when the pictures would be more than `most`, with those that are attached already */
  upload(
    address: string,
    token: MaybePromise,
    userId: MaybePromise,
    attached?: number,
    most?: number,
  ): Promise<UploadAnswer>
  /** Without an address the picture is only taken. */
  openCamera(address?: string, token?: MaybePromise, userId?: MaybePromise): Promise<UploadAnswer>
  /** Sends the picture that `saveImg` has made. */
  uploadBill(address: string, token: MaybePromise, userId: MaybePromise, path: string): Promise<UploadAnswer>
}

export function createFileChooser(page: PageInstance): FileChooser {
  /** Has the file service keep one picture. Without a `retCode` it isn't known what has become of it. */
  async function post(address: string, token: MaybePromise, picture: File): Promise<Partial<Kept>> {
    const body = new FormData()
    body.append('file', await makeSmall(picture))
    const headers = { 'x-auth-token': await token }
    const answer = await http({ method: 'POST', address, headers, body, timeout: 60_000 })
    if (answer.status === 401) return { retCode: '401' }
    return answer.ok ? read(answer.body) : {}
  }

  /**
   * One picture after the other; those that have arrived stay, whatever becomes of the next one. What was just
   * photographed may be nowhere else: those that somebody `chose` can be sent again.
   */
  async function send(
    address: string,
    token: MaybePromise,
    pictures: File[],
    chose = true,
  ): Promise<UploadAnswer> {
    if (!takesSession(address)) return { result: 'failed' }
    const waiting = [...pictures]
    const kept: unknown[] = []
    let retMsg: string | undefined
    const work = {}
    try {
      while (waiting[0]) {
        const place = pictures.length - waiting.length + 1
        const count = pictures.length > 1 ? `（${place}/${pictures.length}）` : ''
        markWork(work, page, `图片上传中${count}，请稍候`)
        const answer = await post(address, token, waiting[0])
        if (answer.retCode === '401') return { result: 'failed', retCode: '401' }
        if (answer.retCode === '200' && Array.isArray(answer.data)) kept.push(...answer.data)
        else if (answer.retCode === '400') retMsg = answer.retMsg
        else if (chose && (await isToGoOn(kept.length && waiting.length))) continue
        else break
        waiting.shift()
      }
    } finally {
      // The page hears its answer first, and may have more to do before it is free.
      queueTurn(() => queueTurn(() => unmarkBusy(work)))
    }
    return kept.length
      ? { result: 'success', data: JSON.stringify(kept), retMsg }
      : { result: 'failed', retMsg }
  }

  async function isToGoOn(missing: number): Promise<boolean> {
    const message = missing ? `还有${missing}张图片未上传，是否重试？` : '图片上传失败，是否重试？'
    return (await createDialogs(page).confirm({ message, ok: '重试', cancel: '取消' })) === '重试'
  }

  return {
    async upload(address, token, _userId, attached = 0, most = Infinity) {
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

/** A service may write its codes as numbers. */
function read(text: string): Partial<Kept> {
  try {
    const answer = JSON.parse(text) as Kept | null
    return answer ? { ...answer, retCode: String(answer.retCode) as Kept['retCode'] } : {}
  } catch {
    return {}
  }
}

/** The chooser that was opened last. A browser may forget a field that nobody holds, and what is chosen in it. */
let latest: { input: HTMLInputElement; opened: number } | undefined
/** Taps as near as this (ms) are a double one. */
const doubleTap = 1000

/**
 * The browser's own chooser; an empty list when it is closed without a choice. It opens only while the browser still
 * handles the tap: promises may be awaited before, answers and other messages may not. Whether it has opened nobody
 * tells, and not every browser tells that it was closed: whoever taps again gets a new one.
 */
export function choosePictures({ multiple = false, camera = false } = {}): Promise<File[]> {
  if (latest && performance.now() - latest.opened < doubleTap) return Promise.resolve([])
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept: 'image/*', multiple })
  if (camera) input.setAttribute('capture', 'environment')
  latest = { input, opened: performance.now() }
  return new Promise((resolve) => {
    const close = () => {
      latest = undefined
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', close)
    input.addEventListener('cancel', close)
    input.click()
  })
}
