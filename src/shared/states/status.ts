import type { StatusViewRecord } from '../records/shared'

/** The name of a state, and the name's colour. A list or page can have its own. */
export type Status = Readonly<StatusViewRecord>
