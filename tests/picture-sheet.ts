// Puts all packaged pictures with their names on a few large images, for a review: on a light and on a coloured
// background.
// npx tsx tests/picture-sheet.ts [folder] [part of a name]
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { addedPictures, drawPicture, pictureNames } from '../src/pictures/catalogue'
import { openBrowser } from './browser'

const [folder = 'dist/pictures', part = ''] = process.argv.slice(2)

const sheets: Record<string, { max: number; figures: string[] }> = {
  small: { max: 88, figures: [] },
  large: { max: 12, figures: [] },
}
for (const name of [...pictureNames, 'fly_XA.png', 'fly_XB.png', 'fly_XC.png']) {
  if (!name.includes(part)) continue
  const svg = drawPicture(name) ?? ''
  const [, width = 0, height = 0] = (/width="(\d+)" height="(\d+)"/.exec(svg) ?? []).map(Number)
  const large = Math.max(width, height) > 150
  const scale = Math.min(1, 640 / width, 560 / height)
  const image = `<img src="data:image/svg+xml,${encodeURIComponent(svg)}" width="${width * scale}" height="${height * scale}">`
  const words = `<figcaption>${name}<br>${width} × ${height}<br>${addedPictures[name]?.shows ?? ''}</figcaption>`
  const backgrounds = large ? ['half'] : ['', 'blue']
  const figure = `<figure>${backgrounds.map((background) => `<span class="${background}">${image}</span>`).join('')}${words}</figure>`
  sheets[large ? 'large' : 'small']?.figures.push(figure)
}

const style = `body { margin: 12px; font: 11px sans-serif; display: flex; flex-wrap: wrap; gap: 10px 16px }
figure { margin: 0; min-width: 104px; text-align: center } span { display: inline-block; padding: 4px }
span { background: repeating-conic-gradient(#fff 0 25%, #f1f1f1 0 50%) 0 0 / 16px 16px } .blue { background: #0d7cc9 }
.half { background: linear-gradient(90deg, #fff 50%, #0d7cc9 50%) }`

mkdirSync(folder, { recursive: true })
const browser = await openBrowser()
const page = await browser.newPage({ viewport: { width: 1360, height: 100 }, deviceScaleFactor: 2 })
for (const [kind, { max, figures }] of Object.entries(sheets))
  for (let first = 0; first < figures.length; first += max) {
    await page.setContent(`<style>${style}</style>${figures.slice(first, first + max).join('')}`)
    await page.screenshot({ path: join(folder, `${kind}-${first / max + 1}.png`), fullPage: true })
  }
await browser.close()
