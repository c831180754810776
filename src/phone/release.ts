/** The app's environments. Each one has its own servers. */
export const Release = { production: '0', acceptance: '1', test: '2', demo: '3' } as const
export type Release = (typeof Release)[keyof typeof Release]
