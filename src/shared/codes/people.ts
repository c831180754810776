// Who works here and may be booked.
import type { CodeOf } from './code'

/** CERTIFICATE_TYPE: the documents that prove who somebody is, the last two those of residents of each place. */
export const IdentityType = { card: '11', passport: '12', hongKongMacau: '13', taiwan: '14' } as const
export type IdentityType = CodeOf<typeof IdentityType>

export const Sex = { male: '1', female: '2' } as const
export type Sex = CodeOf<typeof Sex>

export const StaffState = { active: 1 } as const
export type StaffState = CodeOf<typeof StaffState>
