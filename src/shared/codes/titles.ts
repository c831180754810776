// Invoice titles.
import type { CodeOf } from './code'

/** Whose a title is: that of his company its user may only look at. */
export const TitleKind = { own: '0', company: '1' } as const
export type TitleKind = CodeOf<typeof TitleKind>
