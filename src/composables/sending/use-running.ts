import { computed, ref } from 'vue'

/**
 * Returns `run` and `isRunning`, which make a button grey while its action runs. Call `run(action)` when the user taps
 * the button, and pass the ref `isRunning` to the button as `waiting`. `run` resolves when `action` has ended, and
 * rejects if `action` rejects.
 *
 * The button only looks disabled: a second tap runs `action` again. To ignore the second tap, wrap `action` in
 * `ignoreWhileRunning`.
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
