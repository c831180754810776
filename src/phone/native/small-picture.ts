// Makes a photograph light enough for a weak line, and leaves the small print of a receipt readable.

/** Of the longer side, in pixels. */
const longest = 2000
/** Of the shorter one: a picture as long as a till receipt keeps the width that its lines need. */
const narrowest = 800

/** What is small already, or no picture that can be read here, stays as it is. */
export async function makeSmall(file: File): Promise<File> {
  const address = URL.createObjectURL(file)
  try {
    const picture = await load(address)
    const { naturalWidth: width, naturalHeight: height } = picture
    const scale = Math.max(longest / Math.max(width, height), narrowest / Math.min(width, height))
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

/** `decode` would wait until the user looks at the phone again. */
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
  // What was transparent would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, width, height)
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
}
