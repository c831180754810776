// The elements that the sign-in page doesn't use. They are loaded later, with the other pages.
import EmbeddedPage from './embedded-page.vue'
import { GrowingRows } from './growing-rows'
import MapView from './map-view.vue'
import Scroller from './scroller.vue'
import Slider from './slider.vue'
import TextArea from './text-area.vue'
import ToggleSwitch from './toggle-switch.vue'
import WebView from './web-view.vue'

export const more = { EmbeddedPage, GrowingRows, MapView, Scroller, Slider, TextArea, ToggleSwitch, WebView }
