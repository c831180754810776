import type { StatusViewRecord } from '../records/shared'

/** The name of a state, and the colour in which it is written. Some lists and pages use another name or colour. */
export type Status = Readonly<StatusViewRecord>
