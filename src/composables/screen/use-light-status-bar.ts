import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** The page that was the last to set the colour. All pages share one status bar. */
let lastPage: object | undefined

/**
 * Shows the text of an iPhone's status bar in white while the page is visible. Use it for pages that are dark at the
 * top. If that can change, `isDark` returns whether the page is dark there now.
 */
export function useLightStatusBar(isDark = () => true): void {
  const { environment, native, onAppear, onDisappear } = usePhone()
  if (environment.platform !== 'iOS') return
  const { statusBar } = native
  const thisPage = {}
  const update = () =>
    isDark() ? statusBar.setNaviSatusBarLightContent() : statusBar.setNaviSatusBarDefalut()
  onAppear(() => {
    lastPage = thisPage
    update()
  })
  watch(isDark, update)
  onDisappear(() => statusBar.setNaviSatusBarDefalut())
  // `onDisappear` doesn't run when the page is closed. By then the page below may have set its own colour, which must
  // stay.
  onScopeDispose(() => lastPage === thisPage && statusBar.setNaviSatusBarDefalut())
}
