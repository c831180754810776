// Scales photos down for slow connections, but keeps the small print of receipts readable.

/** Photos are scaled down until their long side has this length, in pixels. */
const maxLongSide = 2000
/**
 * The short side of a photo is never scaled down below this length, in pixels. Otherwise nobody could read the text on
 * the photo of a long till receipt.
 */
const minShortSide = 800

/** The types of pictures that the file service accepts. Others, such as AVIF, are converted. */
const acceptedType = /^image\/(jpeg|png|gif|webp)$/

/**
 * Prepares a photo for the upload: scales it down, and resolves to the new `.jpg` file. Its long side has 2,000 pixels,
 * or more if the photo is very narrow. Resolves to `file` itself if the browser can't read the photo, or if the file
 * service accepts its type and the new file wouldn't be smaller.
 */
export async function makeSmall(file: File): Promise<File> {
  const address = URL.createObjectURL(file)
  try {
    const picture = await load(address)
    const { naturalWidth: width, naturalHeight: height } = picture
    const shrinking = Math.max(maxLongSide / Math.max(width, height), minShortSide / Math.min(width, height))
    const scale = Math.min(1, shrinking)
    const isAccepted = acceptedType.test(file.type)
    if (scale === 1 && isAccepted) return file
    const small = await draw(picture, Math.round(width * scale), Math.round(height * scale))
    const name = `${file.name.replace(/\.\w+$/, '')}.jpg`
    return small && (small.size < file.size || !isAccepted)
      ? new File([small], name, { type: small.type })
      : file
  } catch {
    return file
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Loads a picture. Don't use `decode()` here: it doesn't resolve while the client is in the background. */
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
  // Draw on white, because transparent areas would become black in a JPEG.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, width, height)
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
}
