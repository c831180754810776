import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** the visible page that has set the colour of the status bar */
let visiblePage: object | undefined

/**
 * Shows the text of an iPhone's status bar in white while the page is visible. Use it for pages that are dark at the
 * top. If the top is dark only at times, pass the reactive getter `isDark`, which returns whether it is dark now. On
 * other phones, `useLightStatusBar` does nothing.
 */
export function useLightStatusBar(isDark = () => true): void {
  const { environment, native, onAppear, onDisappear } = usePhone()
  if (environment.platform !== 'iOS') return
  const { statusBar } = native
  const thisPage = {}
  const update = () =>
    isDark() ? statusBar.setNaviSatusBarLightContent() : statusBar.setNaviSatusBarDefalut()
  onAppear(() => {
    visiblePage = thisPage
    update()
  })
  watch(isDark, () => visiblePage === thisPage && update())
  onDisappear(() => {
    visiblePage = undefined
    statusBar.setNaviSatusBarDefalut()
  })
  // `onDisappear` doesn't run when the page is closed, so reset the colour here, unless another page has set its own
  // colour.
  onScopeDispose(() => visiblePage === thisPage && statusBar.setNaviSatusBarDefalut())
}
