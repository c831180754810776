/**
 * Of several questions only the last one counts: `await latest(api.ask(…), (answer) => …)` hears an answer unless a
 * newer question has been asked meanwhile. Questions that fill the same place share one `latest`.
 */
export function useLatestRequest() {
  let last: object | undefined
  return async <Answer>(answer: Promise<Answer>, onResponse: (answer: Answer) => unknown): Promise<void> => {
    const own = (last = {})
    const heard = await answer
    if (own === last) await onResponse(heard)
  }
}

/**
 * The same for one question that is asked time and again: only an answer overtakes an older one. A question that was
 * lost, and comes to nothing, leaves the place to an earlier one that is still on its way.
 */
export function useNewestResponse() {
  let asked = 0
  let newest = 0
  return async <Answer>(
    answer: Promise<Answer | undefined>,
    onResponse: (answer: Answer) => unknown,
  ): Promise<void> => {
    const own = ++asked
    const heard = await answer
    if (heard === undefined || own < newest) return
    newest = own
    await onResponse(heard)
  }
}
