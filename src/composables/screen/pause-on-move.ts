import type { Directive } from 'vue'

/**
 * The directive `v-pause-on-move="ids"`: the element takes no taps for half a second after one of its parts has moved or
 * disappeared. A quick tap was meant for the part that was there before. `ids` has the ids of the parts, in their order.
 */
export const vPauseOnMove: Directive<HTMLElement, readonly string[]> = {
  updated(element, { value, oldValue }) {
    if (oldValue?.some((id, index) => id !== value[index]))
      element.animate({ pointerEvents: ['none', 'none'] }, 500)
  },
}
