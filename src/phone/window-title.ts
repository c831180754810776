// Sets the window's title to the number on the app's icon, the visible page's title and the client's name:
// "(3) 首页 - 商旅费控".
import { computed, ref, watch } from 'vue'
import { visiblePage } from './navigator'
import { titleOf } from './page'

/** The number on the app's icon, 0 if there is none. */
export const badge = ref(0)

const client = document.title
const title = computed(() => {
  const count = badge.value > 0 && `(${badge.value})`
  const page = visiblePage.value && titleOf(visiblePage.value)
  return [count, page && `${page} -`, client].filter(Boolean).join(' ')
})
watch(title, (now) => (document.title = now))
