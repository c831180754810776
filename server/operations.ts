// The types of handlers. Each operation in src/shared/operations has one handler.
import type { DataOf, OperationName, RequestOf } from '../src/shared/operations'
import type { ResponseRecord } from '../src/shared/records/response'
import type { Fields, FieldsOf } from './fields'
import type { Employee } from './tables'
import type { World } from './world'

/**
 * The request that a handler gets. Reading `user` throws an error if there is no session, and reading `body` if the
 * body is invalid. The server turns these errors into the response.
 */
export interface HandlerRequest<RequestBody = unknown> {
  /**
   * The signed-in user, from the session. Never identify the user by an id in the request. Without a session, reading
   * this field throws `SignedOut`.
   */
  readonly user: Employee
  /** the session token; "0" or "" before the sign-in */
  readonly token: string
  /** the id of the session's user, also after the session has ended; undefined for an unknown token */
  readonly sessionUserId: string | undefined
  /** returns the time of the server's clock, in milliseconds */
  readonly now: () => number
  /** the fields of the JSON body, or of the query string if the operation sends one */
  readonly body: FieldsOf<RequestBody>
  /** the unparsed body, for operations whose requests aren't JSON, such as `payQrcodeQuery` */
  readonly text: string
  /** the address at which the phone reaches this server, such as "https://example.com" */
  readonly origin: string
  /** the uploaded files */
  readonly files: readonly File[]
}

/** A request before its operation is known. Every handler accepts it. */
export interface UntypedRequest extends HandlerRequest {
  readonly body: Fields<never>
}

type HandlerResponse<T> = ResponseRecord<T> | Promise<ResponseRecord<T>>

/** The handlers of all operations, by name. */
export type Handlers = {
  [Name in OperationName]: (request: HandlerRequest<RequestOf<Name>>) => HandlerResponse<DataOf<Name>>
}

/**
 * Defines the handlers of one topic. `create` gets the `World` and returns the handlers, by the names of their
 * operations. Add the result to `handlers` in handlers.ts. An unknown operation is a type error here, a missing one in
 * handlers.ts.
 */
export const defineHandlers = <Group extends Partial<Handlers>>(
  create: (world: World) => Group & { [Unknown in Exclude<keyof Group, OperationName>]: never },
): ((world: World) => Group) => create

/** The request fields of an operation: `Body<'loanAdd'>`. */
export type Body<Name extends OperationName> = FieldsOf<RequestOf<Name>>
