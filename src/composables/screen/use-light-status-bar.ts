import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** The page that has set the colour last: all pages share one status bar. */
let lastPage: object | undefined

/**
 * Shows the text of an iPhone's status bar in white while the page is visible, for pages that are dark at the top.
 * `isDark` returns whether the page is dark there at the moment.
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
  // A page that is closed gets no `onDisappear`, and the page below may have set its own colour by now.
  onScopeDispose(() => lastPage === thisPage && statusBar.setNaviSatusBarDefalut())
}
