import readPixels from 'jsqr'

const canvas = document.createElement('canvas')
const context = canvas.getContext('2d', { willReadFrequently: true })!
/** More pixels only take longer to search. */
const longest = 1000

/** The text of the code in a picture, or "" when none is found. */
export function readCode(picture: CanvasImageSource, width: number, height: number): string {
  if (!width || !height) return ''
  const scale = Math.min(1, longest / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  // Transparent pictures are read on paper.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const { data } = context.getImageData(0, 0, canvas.width, canvas.height)
  const code = readPixels(data, canvas.width, canvas.height)
  if (!code) return ''
  // Texts that are not in UTF-8 come without their text.
  return code.data || new TextDecoder('gb18030').decode(new Uint8Array(code.binaryData))
}
