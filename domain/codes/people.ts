import type { CodeOf } from './code'

/**
 * The types of identity documents (code table CERTIFICATE_TYPE). `hongKongMacau` and `taiwan` are travel permits for
 * residents of these places.
 */
export const IdentityType = { card: '11', passport: '12', hongKongMacau: '13', taiwan: '14' } as const
export type IdentityType = CodeOf<typeof IdentityType>

export const Sex = { male: '1', female: '2' } as const
export type Sex = CodeOf<typeof Sex>

/** The state of an employee. Pickers request only active employees. */
export const StaffState = { active: 1 } as const
export type StaffState = CodeOf<typeof StaffState>
