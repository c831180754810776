import { computed, ref } from 'vue'

/**
 * For a button that is grey while its action runs. Call `run(action)` when the user taps it, and pass the ref
 * `isRunning` to the button as `waiting`. `run` calls `action`, and resolves without a value when `action` has ended,
 * or rejects if `action` does. It doesn't ignore a second tap: `action` has to.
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
