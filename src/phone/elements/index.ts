// The phone's own elements and directives, which every page can use without an import.
import type { App } from 'vue'
import type { more } from './more'
import Picture from './picture.vue'
import { vLongpress, vTap } from './taps'
import './taps.css'
import TextInput from './text-input.vue'

let register = (_components: Record<string, object>) => {}

export const elements = {
  install(app: App): void {
    register = (components) => {
      for (const [name, component] of Object.entries(components)) {
        if (!app.component(name)) app.component(name, component)
      }
    }
    register({ Picture, TextInput })
    app.directive('tap', vTap)
    app.directive('longpress', vLongpress)
  },
}

/**
 * Loads the elements of `more.ts`, such as `Scroller`. Await it before rendering a page. Only the sign-in page doesn't
 * need these elements.
 */
export const fetchElements = (): Promise<void> => import('./more').then((found) => register(found.more))

declare module 'vue' {
  export interface GlobalComponents extends Readonly<typeof more> {
    Picture: typeof Picture
    TextInput: typeof TextInput
  }
  export interface GlobalDirectives {
    vTap: typeof vTap
    vLongpress: typeof vLongpress
  }
}
