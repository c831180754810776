// The elements that the first page can do without. They come with the first page that is opened.
import EmbeddedPage from './embedded-page.vue'
import MapView from './map-view.vue'
import Scroller from './scroller.vue'
import Slider from './slider.vue'
import TextArea from './text-area.vue'
import ToggleSwitch from './toggle-switch.vue'
import WebView from './web-view.vue'

export const more = { EmbeddedPage, MapView, Scroller, Slider, TextArea, ToggleSwitch, WebView }
