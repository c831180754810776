import type { StatusViewRecord } from '../records/shared'

/** What everybody reads of a state whose own list doesn't call it otherwise: its name, and the colour of that. */
export type Status = Readonly<StatusViewRecord>
