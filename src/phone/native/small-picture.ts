// Scales photos down for slow connections, but keeps the small print of receipts readable.

/** in pixels */
const maxLongSide = 2000
/** In pixels. The photo of a long till receipt has to keep enough width for its text. */
const minShortSide = 800

/** Returns a smaller copy of a photo as JPEG, or the same file if it is small already or can't be read. */
export async function makeSmall(file: File): Promise<File> {
  const address = URL.createObjectURL(file)
  try {
    const picture = await load(address)
    const { naturalWidth: width, naturalHeight: height } = picture
    const scale = Math.max(maxLongSide / Math.max(width, height), minShortSide / Math.min(width, height))
    if (!(scale < 1)) return file
    const small = await draw(picture, Math.round(width * scale), Math.round(height * scale))
    const name = `${file.name.replace(/\.\w+$/, '')}.jpg`
    return small && small.size < file.size ? new File([small], name, { type: small.type }) : file
  } catch {
    return file
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Loads a picture. `decode()` would wait as long as the client is in the background. */
function load(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  return new Promise((resolve, reject) => {
    picture.addEventListener('load', () => resolve(picture))
    picture.addEventListener('error', reject)
    picture.src = address
  })
}

function draw(picture: HTMLImageElement, width: number, height: number): Promise<Blob | null> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')
  if (!context) return Promise.resolve(null)
  // Transparent areas would become black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, width, height)
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
}
