import readPixels from 'qr/decode.js'

/** The browser's own reader of QR codes. Not every browser has it. */
interface Detector {
  detect(picture: CanvasImageSource): Promise<{ rawValue: string }[]>
}
type DetectorClass = new (options: { formats: string[] }) => Detector
const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass }

const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!
/**
 * Larger pictures are scaled down to this width or height, in pixels. This is enough to read the code on a photo of a
 * whole invoice.
 */
const maxSide = 2000

/**
 * Resolves to the text of the QR code in a picture or in the current frame of a video. `width` and `height` are those
 * of the picture or video, in pixels. Resolves to "" if there is no readable code, or if the video has no frame yet.
 */
export async function readQrCode(picture: CanvasImageSource, width: number, height: number): Promise<string> {
  if (!width || !height) return ''
  if (BarcodeDetector) {
    try {
      const [code] = await new BarcodeDetector({ formats: ['qr_code'] }).detect(picture)
      return code?.rawValue ?? ''
    } catch {
      // On some phones, the browser's `BarcodeDetector` exists but always fails. Use `readPixels` below instead.
    }
  }
  const scale = Math.min(1, maxSide / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  // Draw on white, because codes in transparent pictures can't be read without a background.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  try {
    return readPixels(context.getImageData(0, 0, canvas.width, canvas.height), { textDecoder: textOf })
  } catch {
    return '' // no code was found
  }
}

/** Decodes the text of a QR code. The codes on invoices use UTF-8 or GB 18030, and seldom say which. */
function textOf(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)
  } catch {
    return new TextDecoder('gb18030').decode(bytes)
  }
}
