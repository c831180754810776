/** The environments that the phone's own code is built for. */
export const Release = { production: '0', acceptance: '1', test: '2', demo: '3' } as const
export type Release = (typeof Release)[keyof typeof Release]
