// Sets the window's title, such as "(3) 首页 - 商旅费控". It consists of the number on the app's icon, the title of the
// visible page and the name of the client.
import { computed, ref, watch } from 'vue'
import { visiblePage } from './navigator'
import { titleOf } from './page'

/** The number on the app's icon, 0 if there is none. Pages set it with `phone.native.activity.setBadge`. */
export const badge = ref(0)

const client = document.title
const title = computed(() => {
  const count = badge.value > 0 && `(${badge.value})`
  const page = visiblePage.value && titleOf(visiblePage.value)
  return [count, page && `${page} -`, client].filter(Boolean).join(' ')
})
watch(title, (now) => (document.title = now))
