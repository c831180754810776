/**
 * Makes a simplified picture (PNG) of the content of the visible page, including the parts that the user has to scroll
 * to. It has background colours, texts and pictures, but no gradients or borders, and no pictures from other hosts.
 * Resolves to the `blob:` address of the picture, or to "" if that fails. The caller has to revoke the address.
 */
export async function drawPage(): Promise<string> {
  const content = document.querySelector('.sheet:not([inert]) .scroller > .rows')
  const context = document.createElement('canvas').getContext('2d')
  if (!content || !context) return ''
  const { left, top, width, height } = content.getBoundingClientRect()
  // A canvas can have 32,767 pixels in height in Firefox, and 16 million in total in Safari.
  const scale = Math.min(2, 32_000 / height, Math.sqrt(16e6 / (width * height)))
  context.canvas.width = width * scale
  context.canvas.height = height * scale
  context.scale(scale, scale)
  context.translate(-left, -top)
  draw(content, context)
  const blob = await new Promise<Blob | null>((resolve) => context.canvas.toBlob(resolve))
  return blob ? URL.createObjectURL(blob) : ''
}

function draw(element: Element, context: CanvasRenderingContext2D): void {
  const style = getComputedStyle(element)
  if (style.display === 'none' || style.opacity === '0') return
  const { left, top, width, height } = element.getBoundingClientRect()
  context.save()
  if (style.visibility !== 'hidden') {
    context.beginPath()
    context.roundRect(left, top, width, height, Number.parseFloat(style.borderRadius) || 0)
    context.fillStyle = style.backgroundColor
    context.fill()
    if (style.overflow !== 'visible') context.clip()
    if (element instanceof HTMLImageElement && isDrawable(element))
      context.drawImage(element, left, top, width, height)
    context.fillStyle = style.color
    context.font = `${style.fontWeight} ${style.fontSize} ${style.fontFamily}`
    context.textBaseline = 'middle'
    if (element instanceof HTMLInputElement) context.fillText(element.value, left, top + height / 2)
    for (const node of element.childNodes) if (node instanceof Text) writeLines(node, context)
  }
  for (const child of element.children) draw(child, context)
  context.restore()
}

/**
 * Returns whether a picture has been loaded and comes from the client's own host. Browsers don't save a canvas with
 * pictures from other hosts.
 */
const isDrawable = (picture: HTMLImageElement): boolean =>
  picture.naturalWidth > 0 &&
  (picture.src.startsWith('data:') || new URL(picture.src).origin === location.origin)

function writeLines(node: Text, context: CanvasRenderingContext2D): void {
  const range = document.createRange()
  let line = { text: '', left: 0, middle: Infinity }
  const write = () => context.fillText(line.text, line.left, line.middle)
  for (let at = 0; at < node.data.length; at++) {
    range.setStart(node, at)
    range.setEnd(node, at + 1)
    const letter = range.getBoundingClientRect()
    if (!letter.width) continue
    const middle = letter.top + letter.height / 2
    if (Math.abs(middle - line.middle) > 2) {
      write()
      line = { text: '', left: letter.left, middle }
    }
    line.text += node.data[at]
  }
  write()
}
