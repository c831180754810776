// The phone's own elements, known in every page without an import.
import type { App } from 'vue'
import EmbeddedPage from './embedded-page.vue'

const components = { EmbeddedPage }

export const elements = {
  install(app: App): void {
    for (const [name, component] of Object.entries(components)) app.component(name, component)
  },
}

declare module 'vue' {
  export interface GlobalComponents {
    EmbeddedPage: typeof EmbeddedPage
  }
}
