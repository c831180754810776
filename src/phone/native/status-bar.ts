import { reactive } from 'vue'

/** How the strip at the top of the screen is written. */
export const strip = reactive({ light: false })
