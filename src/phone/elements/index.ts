// The phone's own elements and directives, which every page can use without an import.
import type { App } from 'vue'
import EmbeddedPage from './embedded-page.vue'
import { GrowingRows } from './growing-rows'
import MapView from './map-view.vue'
import Picture from './picture.vue'
import Scroller from './scroller.vue'
import Slider from './slider.vue'
import { vLongpress, vTap } from './taps'
import './taps.css'
import TextArea from './text-area.vue'
import TextInput from './text-input.vue'
import ToggleSwitch from './toggle-switch.vue'
import WebView from './web-view.vue'

const components = {
  EmbeddedPage,
  GrowingRows,
  MapView,
  Picture,
  Scroller,
  Slider,
  TextArea,
  TextInput,
  ToggleSwitch,
  WebView,
}

export const elements = {
  install(app: App): void {
    for (const [name, component] of Object.entries<object>(components)) app.component(name, component)
    app.directive('tap', vTap)
    app.directive('longpress', vLongpress)
  },
}

declare module 'vue' {
  export interface GlobalComponents extends Readonly<typeof components> {}
  export interface GlobalDirectives {
    vTap: typeof vTap
    vLongpress: typeof vLongpress
  }
}
