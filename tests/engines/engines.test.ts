// Features that browser engines implement differently: choosing pictures, loading code again after an error, reacting
// to the width of the window. One complete workflow checks that the rest works too.
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { listen, type Listening } from '../../server/listen'
import { clientFolder } from '../app'
import { engines, missingPrograms, openWindow, stopEngines, type EngineWindow } from './engines'
import { faults, startFaultyProxy, type FaultyProxy } from './faulty-proxy'
import { userOf } from './user'

for (const engine of engines) {
  describe.skipIf(missingPrograms(engine).length)(engine.name, () => {
    let window: EngineWindow
    beforeAll(async () => void (window = await openWindow(engine)))
    afterAll(stopEngines)

    // Each test has an address of its own, and with it an empty browser storage.
    let server: Listening
    let proxy: FaultyProxy
    beforeEach(async () => {
      server = await listen({ static: clientFolder })
      proxy = await startFaultyProxy(server.address)
      // This address has no page, so no code of the client is loaded yet.
      await window.open(`${proxy.address}/none`)
      await window.evaluate(`localStorage['phone.simulated'] = '{"platform":"${engine.platform}"}'`)
    })
    afterEach(async () => {
      proxy.close()
      await server.close()
    })

    async function signIn() {
      const user = userOf(window)
      await window.open(proxy.address)
      await user.fill('请输入您的手机号', '13800001001')
      await user.fill('请输入密码', 'sample-2024')
      await user.tap('登录')
      return user
    }

    test('a picture can be added to a record', async () => {
      const requested: string[] = []
      proxy.faultOf = (path) => void (path.startsWith('/assets/') && requested.push(path))
      const { tap, choosePicture, see } = await signIn()
      await tap('管 理', '消费记录', '添加', '手工填')
      // The company's accounting fields load late and move the rows below them.
      await see('项目')
      await choosePicture('添加图片')
      await see('查看大图')
      expect(requested.toSorted(), 'no code is loaded twice').toEqual([...new Set(requested)].sort())
    })

    test('code that failed to load is loaded once the connection works again', async () => {
      // index.html names the code of the sign-in page, which loads. All other code fails.
      const indexHtml = await (await fetch(server.address)).text()
      const kinds = Object.keys(faults) as (keyof typeof faults)[]
      let count = 0
      proxy.faultOf = (path) =>
        path.startsWith('/assets/') && !indexHtml.includes(path) ? kinds[count++ % kinds.length] : undefined
      const { tap, see } = await signIn()
      await see('页面加载失败')
      proxy.faultOf = () => undefined
      // The old page stays on the screen until the browser has loaded the new one.
      await window.evaluate('window.isOld = true')
      await tap('重试')
      await expect.poll(() => window.evaluate('!window.isOld'), { timeout: 20_000 }).toBe(true)
      // The page has appeared, and has loaded its journeys.
      await see('高级大床房')
      await tap('管 理', '消费记录', '添加', '手工填', '请选择消费类型', '确定')
      const icons = () =>
        window.evaluate(`document.querySelectorAll('.sheet:not([inert]) img[src^="data:image/svg"]').length`)
      await expect.poll(icons).toBeGreaterThan(0)
    })

    test('if the first files failed to load, the link to reload starts the client', async () => {
      // Browsers repeat lost requests by themselves. So the fault lasts until the link requests index.html again.
      let starts = 0
      proxy.faultOf = (path) => {
        if (path === '/') starts++
        // The script index-*.js imports the other ones.
        return starts < 2 && /^\/assets\/(?!index-).*\.js/.test(path) ? 'lost' : undefined
      }
      await window.open(proxy.address)
      const { see, tap } = userOf(window)
      // The link appears after ten seconds.
      await window.evaluate('document.getAnimations().forEach((animation) => animation.finish())')
      await tap('长时间未打开？点此重新加载')
      await see('登录')
    })

    test('a window that becomes wide shows the panel beside the phone', async () => {
      await window.open(proxy.address)
      const { see } = userOf(window)
      // Repeated, because the panel could appear once by chance.
      for (let time = 0; time < 3; time++) {
        await see('登录')
        await window.resize('desk')
        await see('搜索页面')
        await window.resize('phone')
      }
    })

    test('a user signs in and submits a claim with a receipt', async () => {
      const { tap, choosePicture, see } = await signIn()
      await tap('管 理', '报销申请', '请选择报销类型', '确定', '请选择报销性质', '确定')
      await tap('请添加消费记录', '选择', '确定')
      await see('差旅补贴')
      await tap('添加图片')
      await choosePicture('拍照')
      await see('查看大图')
      await tap('提交')
      await see('恭喜！提交成功')
      expect(server.world.tables.claims.at(-1)).toMatchObject({ applyBy: 'u-1001', reimFiles: { length: 1 } })
    })
  })
}
