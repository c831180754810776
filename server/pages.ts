// Serves files, sample pictures and a few web pages. The client loads them by URL, not with an operation of the API.
import type { Context, Hono } from 'hono'
import { html } from 'hono/html'
import { drawing, fonts } from './files/drawing'
import { mayReadFile } from './files/uploads'
import { hotelPicture } from './hotels/pictures'
import type { Employee } from './tables'
import type { World } from './world'

const page = (title: string, text: string) =>
  html`<!doctype html>
    <html lang="zh">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          margin: 0;
          padding: 32px 24px;
          font: 16px/1.7 ${fonts};
          color: #291a1c;
          background: #fff;
        }
        h1 {
          font-size: 20px;
          text-align: center;
        }
      </style>
      <h1>${title}</h1>
      <p>${text}</p>
    </html>`

/**
 * Adds the routes for files, sample pictures and web pages. Only files need a session: without one, the response has
 * HTTP status 401. If the file doesn't exist or the user may not read it, the status is 404. `employeeOf` returns the
 * signed-in user of a request, undefined without a session.
 */
export function servePages(app: Hono, world: World, employeeOf: (c: Context) => Employee | undefined): void {
  const noScripts = "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'self'"
  const sendPage = (c: Context, title: string, text: string) =>
    c.html(page(title, text), 200, { 'Content-Security-Policy': noScripts })

  app.get('/platform-fastdfs/sys/file/getFileStream4Master', (c) => {
    const user = employeeOf(c)
    if (!user) return c.body('', 401)
    const key = c.req.query('groupId') ?? ''
    const file = world.files.get(key)
    if (!file || !mayReadFile(world, user, key)) return c.body('', 404)
    return c.body(file.bytes as Uint8Array<ArrayBuffer>, 200, {
      'Content-Type': file.type,
      'Content-Security-Policy': noScripts,
    })
  })

  app.get('/sample/pic/:name{[a-z0-9-]{1,60}\\.svg}', (c) => {
    const name = c.req.param('name').slice(0, -4)
    return c.body(hotelPicture(name) ?? drawing(name), 200, {
      'Content-Type': 'image/svg+xml',
      'Cache-Control': 'public, max-age=86400',
      'Content-Security-Policy': noScripts,
    })
  })

  app.get('/static/notice/index.html', (c) =>
    sendPage(c, '系统公告', '示例系统每次启动时数据都会恢复为初始状态。'),
  )
  app.get('/static/product/product-show.html', (c) =>
    sendPage(c, '优惠活动', `活动编号：${c.req.query('promotionId') ?? ''}`),
  )
  app.get('/webapp/entry', (c) => sendPage(c, '用车服务（示例）', '正式环境中，此处为用车服务商的页面。'))
}
