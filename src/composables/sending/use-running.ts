import { computed, ref } from 'vue'

/**
 * For a button that is grey while its action runs. Call `run(action)` when the user taps it, and pass the ref
 * `isRunning` to the button as `waiting`. `run` waits until `action` has ended, and rejects if `action` does. A second
 * tap calls `action` again, so `action` itself has to ignore it, for example with `ignoreWhileRunning`.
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
