import type { CodeOf } from './code'

export const RetCode = {
  ok: '200',
  /** The server refuses the request. `retMsg` has the reason. */
  refused: '400',
  /** The session has ended. */
  signedOut: '401',
  /** The server has failed, but may have processed the request all the same. */
  failed: '500',
  /**
   * Only for `flyCreateOrderCheck`: the user has to confirm the order first. `retMsg` is the question, such as
   * 是否继续下单？ If the user agrees, the client sends `flyOrderCreate`.
   */
  needsConfirmation: '501',
  /** Nothing was found: the invoice doesn't exist, or no hotel matches. */
  notFound: '600',
  /** The client sets this code if there was no response, or an unreadable one. */
  noResponse: '',
} as const
export type RetCode = CodeOf<typeof RetCode>
