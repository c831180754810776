import type { CodeOf } from './code'

export const Flag = { no: '0', yes: '1' } as const
export type Flag = CodeOf<typeof Flag>
