import { reactive } from 'vue'

/** How the strip at the top of the screen is written. */
export const strip = reactive({ light: false })

export interface StatusBar {
  setNaviSatusBarLightContent(): void
  newSetNaviSatusBarLightContent(): void
  setNaviSatusBarDefalut(): void
  newSetNaviSatusBarDefalut(): void
}

const light = () => void (strip.light = true)
const dark = () => void (strip.light = false)

export const statusBar: StatusBar = {
  setNaviSatusBarLightContent: light,
  newSetNaviSatusBarLightContent: light,
  setNaviSatusBarDefalut: dark,
  newSetNaviSatusBarDefalut: dark,
}
