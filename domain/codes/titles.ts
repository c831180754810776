import type { CodeOf } from './code'

/** Whether an invoice title is the user's own or the company's, which the user can't edit. */
export const TitleKind = { own: '0', company: '1' } as const
export type TitleKind = CodeOf<typeof TitleKind>
