// Passwords, and codes that are sent to a phone.
import type { CodeOf } from './code'

/** What an SMS code is good for. */
export const SmsPurpose = { password: '2', payPassword: '4', mobile: '5' } as const
export type SmsPurpose = CodeOf<typeof SmsPurpose>

/** What a new password comes with. */
export const PasswordProof = { smsCode: '1', oldPassword: '2' } as const
export type PasswordProof = CodeOf<typeof PasswordProof>
