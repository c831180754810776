import { onScopeDispose, watch } from 'vue'
import { usePhone } from '@/phone'

/** Who has written last: there is one strip for all pages. */
let writer: object | undefined

/**
 * While the page is in view, the phone writes its status strip in light letters: the page is dark up there, always or
 * as long as `isDark` says so.
 */
export function useLightStatusBar(isDark = () => true): void {
  const { environment, native, onAppear, onDisappear } = usePhone()
  if (environment.platform !== 'iOS') return
  const { statusBar } = native
  const own = {}
  const write = () =>
    isDark() ? statusBar.setNaviSatusBarLightContent() : statusBar.setNaviSatusBarDefalut()
  onAppear(() => {
    writer = own
    write()
  })
  watch(isDark, write)
  onDisappear(() => statusBar.setNaviSatusBarDefalut())
  // A page that closes doesn't hear that it disappears. When it is gone, the one beneath may have written already.
  onScopeDispose(() => writer === own && statusBar.setNaviSatusBarDefalut())
}
