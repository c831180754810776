import { reactive } from 'vue'

/** `light` is true if the status bar has white text, for pages with a dark top. */
export const statusBarStyle = reactive({ light: false })

export interface StatusBar {
  setNaviSatusBarLightContent(): void
  newSetNaviSatusBarLightContent(): void
  setNaviSatusBarDefalut(): void
  newSetNaviSatusBarDefalut(): void
}

const light = () => void (statusBarStyle.light = true)
const dark = () => void (statusBarStyle.light = false)

export const statusBar: StatusBar = {
  setNaviSatusBarLightContent: light,
  newSetNaviSatusBarLightContent: light,
  setNaviSatusBarDefalut: dark,
  newSetNaviSatusBarDefalut: dark,
}
