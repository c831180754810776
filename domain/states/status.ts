import type { StatusViewRecord } from '../records/shared'

/** The name of a state, and the colour in which it is written. */
export type Status = Readonly<StatusViewRecord>
