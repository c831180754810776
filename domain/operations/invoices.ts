// API operations for checking invoices, and for uploading files.
import type { Invoice, UploadedFile } from '../records/invoice'
import { operation } from './operation'

export const invoices = {
  /** returns a new captcha; `time` is the current time in milliseconds */
  captchaGet: operation<
    { time: number },
    /** `charset` is the picture's media type, `img` its Base64 text */
    { charset?: string; img: string; captchaKey: string }
  >('/platform-basic/basic/captcha/get'),
  billCheck: operation<
    {
      code: string
      no: string
      /** the last six digits of the check code, "" for an invoice without one */
      vCode: string
      /** the total without tax */
      amount: number
      date: string
      captchaCode: string
      captchaKey: string
    },
    Invoice
  >('/kvt-tem/tem/invoice/checkandsave'),
  qrCodeQuery: operation<{ qrCode: string; reimNo: string }, Invoice>('/kvt-tem/tem/invoice/qrcodeandsave'),

  // Not called through `api`: the phone itself uploads the files to this address.
  fileUpload: operation<undefined, UploadedFile[]>('/platform-fastdfs/sys/file/upload'),
}
