import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** the last page that has set the colour of the status bar */
let lastPage: object | undefined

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
  let isVisible = false
  const update = () =>
    isDark() ? statusBar.setNaviSatusBarLightContent() : statusBar.setNaviSatusBarDefalut()
  onAppear(() => {
    isVisible = true
    lastPage = thisPage
    update()
  })
  watch(isDark, () => isVisible && update())
  onDisappear(() => {
    isVisible = false
    statusBar.setNaviSatusBarDefalut()
  })
  // `onDisappear` doesn't run when the page is closed, so reset the colour here, unless another page has set its own
  // colour.
  onScopeDispose(() => lastPage === thisPage && statusBar.setNaviSatusBarDefalut())
}
