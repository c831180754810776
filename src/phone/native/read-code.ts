import readPixels from 'qr/decode.js'

/** Reads codes by the phone's own means, which not every browser hands on. */
interface Detector {
  detect(picture: CanvasImageSource): Promise<{ rawValue: string }[]>
}
type DetectorClass = new (options: { formats: string[] }) => Detector
const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass }

const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!
/** More pixels only take longer to search; with fewer the small code of a whole invoice is lost. */
const longest = 2000

/** The text of the code in a picture, or "" when none is found. */
export async function readQrCode(picture: CanvasImageSource, width: number, height: number): Promise<string> {
  if (!width || !height) return ''
  if (BarcodeDetector) {
    try {
      const [code] = await new BarcodeDetector({ formats: ['qr_code'] }).detect(picture)
      return code?.rawValue ?? ''
    } catch {
      // Offered, but not on this phone.
    }
  }
  const scale = Math.min(1, longest / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  // Transparent pictures are read on paper.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  try {
    return readPixels(context.getImageData(0, 0, canvas.width, canvas.height), { textDecoder: textOf })
  } catch {
    return '' // none was found
  }
}

/** Codes of invoices come in either of two encodings, and seldom say which. */
function textOf(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)
  } catch {
    return new TextDecoder('gb18030').decode(bytes)
  }
}
