import type { StatusViewRecord } from '../records/shared'

/**
 * The name of a state, and the colour in which it is written. The tables of states have more fields for pages that show
 * another name or colour.
 */
export type Status = Readonly<StatusViewRecord>
