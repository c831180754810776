// What a deployment tells the native modules.
export const provided = {
  /** the server that takes the user's pictures */
  server: undefined as string | undefined,
  /** whether a taxi service can be opened */
  taxi: false,
}
