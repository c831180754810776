import { reactive } from 'vue'

/** `light` is true if the status bar has white text, for pages with a dark top. */
export const statusBarStyle = reactive({ light: false })

export interface StatusBar {
  /**
   * Shows the status bar's text in white, for pages with a dark top. Only on iOS. The text stays white when the page is
   * hidden or closed, until `setNaviSatusBarDefalut` is called.
   */
  setNaviSatusBarLightContent(): void
  /** Does the same as `setNaviSatusBarLightContent`. */
  newSetNaviSatusBarLightContent(): void
  /** Shows the status bar's text in its default dark colour. Only on iOS. */
  setNaviSatusBarDefalut(): void
  /** Does the same as `setNaviSatusBarDefalut`. */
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
