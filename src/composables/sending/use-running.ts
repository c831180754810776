import { computed, ref } from 'vue'

/** Runs what a button has started. While it is under way the button is grey. */
export function useRunning() {
  const count = ref(0)
  return {
    isRunning: computed(() => count.value > 0),
    async run(run: () => unknown): Promise<void> {
      count.value++
      try {
        await run()
      } finally {
        count.value--
      }
    },
  }
}
