/**
 * Of several questions only the last one counts: `await latest(api.ask(…), (answer) => …)` hears an answer unless a
 * newer question has been asked meanwhile. Questions that fill the same place share one `latest`.
 */
export function useLatest() {
  let last: object | undefined
  return async <Answer>(answer: Promise<Answer>, hear: (answer: Answer) => unknown): Promise<void> => {
    const own = (last = {})
    const heard = await answer
    if (own === last) await hear(heard)
  }
}
