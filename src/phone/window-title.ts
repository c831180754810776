// The window's title: how much waits for the user, and the page that he sees.
import { ref, watchEffect } from 'vue'
import { top } from './navigator'
import { titleOf } from './page'

export const badge = ref(0)

const client = document.title
watchEffect(() => {
  const count = badge.value > 0 && `(${badge.value})`
  const page = top.value && titleOf(top.value)
  document.title = [count, page && `${page} -`, client].filter(Boolean).join(' ')
})
