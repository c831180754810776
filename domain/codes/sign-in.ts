import type { CodeOf } from './code'

/** The purpose of an SMS code: to set a new password or payment password, or to change the mobile number. */
export const SmsPurpose = { password: '2', payPassword: '4', mobile: '5' } as const
export type SmsPurpose = CodeOf<typeof SmsPurpose>

/** How users prove their identity when they set a new password: with an SMS code or with the old password. */
export const PasswordProof = { smsCode: '1', oldPassword: '2' } as const
export type PasswordProof = CodeOf<typeof PasswordProof>
