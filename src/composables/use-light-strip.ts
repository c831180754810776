import { usePhone } from '@/phone'

/** While the page is in view, the phone writes its status strip in light letters: the page is dark up there. */
export function useLightStrip(): void {
  const { environment, native, onAppear, onDisappear } = usePhone()
  if (environment.platform !== 'iOS') return
  onAppear(() => native.statusBar.setNaviSatusBarLightContent())
  onDisappear(() => native.statusBar.setNaviSatusBarDefalut())
}
