// What engines do in ways of their own: choosing pictures, having code again that was lost, telling how wide a window is.
// One whole road shows that the rest is there too.
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { listen, type Listening } from '../../server/listen'
import { layRelease, type Release } from '../next-release'
import { endEngines, engines, missingPrograms, openWindow, type Window } from './engines'
import { faults, startFaultyProxy, type FaultyProxy } from './faulty-proxy'
import { userOf } from './user'

for (const engine of engines) {
  describe.skipIf(missingPrograms(engine).length)(engine.name, () => {
    let window: Window
    let release: Release
    beforeAll(async () => {
      ;[window, release] = await Promise.all([openWindow(engine), layRelease()])
    })
    afterAll(() => Promise.all([endEngines(), release?.remove()]))

    // Each case has an address of its own, and so a browser storage of its own.
    let server: Listening
    let line: FaultyProxy
    beforeEach(async () => {
      server = await listen({ static: release.folder })
      line = await startFaultyProxy(server.address)
      // There is no page here, and so nothing of the client is fetched yet.
      await window.open(`${line.address}/none`)
      await window.ask(`localStorage['phone.simulated'] = '{"platform":"${engine.platform}"}'`)
    })
    afterEach(async () => {
      line.close()
      await server.close()
    })

    async function signIn() {
      const user = userOf(window)
      await window.open(line.address)
      await user.fill('请输入您的手机号', '13800001001')
      await user.fill('请输入密码', 'sample-2024')
      await user.tap('登录')
      return user
    }

    test('a picture is chosen for a record', async () => {
      const asked: string[] = []
      line.faultOf = (path) => void (path.startsWith('/assets/') && asked.push(path))
      const { tap, choosePicture, see } = await signIn()
      await tap('管 理', '消费记录', '添加', '手工填')
      // What the company wants to know comes late, and moves what lies below it.
      await see('项目')
      await choosePicture('添加图片')
      await see('查看大图')
      expect(asked.toSorted(), 'no code is fetched twice').toEqual([...new Set(asked)].sort())
    })

    test('code that was lost once comes as soon as the line is good', async () => {
      // The page to sign in on has arrived; all that is fetched after it gets lost.
      const arrived = await (await fetch(server.address)).text()
      const kinds = Object.keys(faults) as (keyof typeof faults)[]
      let count = 0
      line.faultOf = (path) =>
        path.startsWith('/assets/') && !arrived.includes(path) ? kinds[count++ % kinds.length] : undefined
      const { tap, see } = await signIn()
      await see('页面加载失败')
      line.faultOf = () => undefined
      await tap('重试')
      // The page has been told that it is seen, and has asked for its journeys.
      await see('高级大床房')
      await tap('管 理', '消费记录', '添加', '手工填', '请选择消费类型', '确定')
      const icons = () =>
        window.ask(`document.querySelectorAll('.sheet:not([inert]) img[src^="data:image/svg"]').length`)
      await expect.poll(icons).toBeGreaterThan(0)
    })

    test('who has the client open while a new version comes goes on in that, where he was', async () => {
      line.faultOf = (path) => (/\/(hotel|calendar-sheet)-/.test(path) ? 'lost' : undefined)
      const { tap, see } = await signIn()
      await see('机 票')
      // The old page can still be tapped while the browser asks for the new one.
      const reopen = async () => {
        await window.ask('window.isOld = true')
        await tap('重新打开')
        await expect.poll(() => window.ask('!window.isOld'), { timeout: 20_000 }).toBe(true)
      }
      await release.replace()
      line.faultOf = (path) => (path.includes('calendar-sheet-') ? 'lost' : undefined)
      await tap('酒 店')
      await reopen()
      await see('酒店预订')
      await release.replace()
      line.faultOf = (path) => (path.includes('calendar-sheet-') ? 'replaced' : undefined)
      await tap('入住')
      await see('重新打开')
      line.faultOf = () => undefined
      await reopen()
      await tap('入住')
      await see('确定')
    })

    test('a window that is made wide shows the panel beside the phone', async () => {
      await window.open(line.address)
      const { see } = userOf(window)
      // Where the panel comes by chance, it doesn't come three times.
      for (let time = 0; time < 3; time++) {
        await see('登录')
        await window.widen('desk')
        await see('搜索页面')
        await window.widen('phone')
      }
    })

    test('from the sign-in to a claim with a receipt', async () => {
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
