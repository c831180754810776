// The window's title: how much waits for the user, and the page that he sees.
import { computed, ref, watch } from 'vue'
import { visiblePage } from './navigator'
import { titleOf } from './page'

export const badge = ref(0)

const client = document.title
const title = computed(() => {
  const count = badge.value > 0 && `(${badge.value})`
  const page = visiblePage.value && titleOf(visiblePage.value)
  return [count, page && `${page} -`, client].filter(Boolean).join(' ')
})
watch(title, (now) => (document.title = now))
