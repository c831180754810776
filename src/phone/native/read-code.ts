import readPixels from 'qr/decode.js'

/** The phone's own code reader, which not every browser provides. */
interface Detector {
  detect(picture: CanvasImageSource): Promise<{ rawValue: string }[]>
}
type DetectorClass = new (options: { formats: string[] }) => Detector
const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass }

const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!
/**
 * In pixels. More only take longer to search; with fewer, the small code on a photo of a whole invoice can't be read.
 */
const maxSide = 2000

/** Returns the text of the QR code in a picture, or "" if there is none. */
export async function readQrCode(picture: CanvasImageSource, width: number, height: number): Promise<string> {
  if (!width || !height) return ''
  if (BarcodeDetector) {
    try {
      const [code] = await new BarcodeDetector({ formats: ['qr_code'] }).detect(picture)
      return code?.rawValue ?? ''
    } catch {
      // The browser has the class, but the phone has no reader.
    }
  }
  const scale = Math.min(1, maxSide / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  // Codes in transparent pictures need a white background.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  try {
    return readPixels(context.getImageData(0, 0, canvas.width, canvas.height), { textDecoder: textOf })
  } catch {
    return '' // no code was found
  }
}

/** The codes of invoices are in UTF-8 or GB 18030, and seldom say in which. */
function textOf(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)
  } catch {
    return new TextDecoder('gb18030').decode(bytes)
  }
}
