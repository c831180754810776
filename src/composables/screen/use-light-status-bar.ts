import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** The page that was the last to set the text colour of the status bar, which all pages share. */
let lastPage: object | undefined

/**
 * Shows the text of an iPhone's status bar in white while the page is visible. Use it for pages that are dark at the
 * top. If the page is dark only at times, pass `isDark`, a reactive getter that says whether it is dark now. Does
 * nothing on other phones.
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
  // `onDisappear` doesn't run when the page is closed, so reset the colour here. But if the page below has already set
  // its own colour, leave that.
  onScopeDispose(() => lastPage === thisPage && statusBar.setNaviSatusBarDefalut())
}
