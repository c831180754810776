import { computed, ref } from 'vue'

/**
 * For a button that is grey while its action runs. Start the action with `run(action)`, and pass the ref `isRunning` to
 * the button as `waiting`. `run` doesn't ignore a second tap: `action` has to.
 */
export function useRunning() {
  const count = ref(0)
  return {
    isRunning: computed(() => count.value > 0),
    async run(action: () => unknown): Promise<void> {
      count.value++
      try {
        await action()
      } finally {
        count.value--
      }
    },
  }
}
