// The types of handlers. Each operation in domain/operations has one handler.
import type { DataOf, OperationName, RequestOf } from '#domain/operations'
import type { ResponseRecord } from '#domain/records/response'
import type { Fields, FieldsOf } from './fields'
import type { Employee } from './tables'
import type { World } from './world'

/**
 * The request that a handler gets. Reading `user` or `body` can throw an error. Don't catch it: the server turns it
 * into the response.
 */
export interface HandlerRequest<RequestBody = unknown> {
  /**
   * The signed-in user, from the session. Never identify the user by an id in the request. Without a session, reading
   * this field throws `SignedOut`.
   */
  readonly user: Employee
  /** the session token; "0" before the sign-in, "" if the request has none */
  readonly token: string
  /** the id of the session's user, also after the session has ended; undefined for an unknown token */
  readonly sessionUserId: string | undefined
  /** Returns the time of the server's clock, in milliseconds. */
  readonly now: () => number
  /**
   * The fields of the request, from its JSON body or its query string. If the body isn't valid JSON, reading this field
   * throws `badRequest`.
   */
  readonly body: FieldsOf<RequestBody>
  /** the unparsed body, for operations whose requests aren't JSON, such as `payQrcodeQuery` */
  readonly text: string
  /** the address at which the phone reaches this server, such as "https://example.com" */
  readonly origin: string
  readonly files: readonly File[]
}

/** A request for an operation that is known only at run time. The handlers of all operations accept it. */
export interface UntypedRequest extends HandlerRequest {
  readonly body: Fields<never>
}

type HandlerResponse<T> = ResponseRecord<T> | Promise<ResponseRecord<T>>

export type Handlers = {
  [Name in OperationName]: (request: HandlerRequest<RequestOf<Name>>) => HandlerResponse<DataOf<Name>>
}

/**
 * Defines the handlers of one topic, by the names of their operations:
 * `defineHandlers((world) => ({ codeQueryAll: () => ok(codeTables) }))`. Add the result to `handlers` in handlers.ts.
 * An unknown operation is a type error here. An operation without a handler is a type error in handlers.ts.
 */
export const defineHandlers = <Group extends Partial<Handlers>>(
  create: (world: World) => Group & { [Unknown in Exclude<keyof Group, OperationName>]: never },
): ((world: World) => Group) => create

/**
 * The type of `body` in the handler of an operation: `Body<'loanAdd'>`. Its functions read the fields of the request:
 * `body.text('purpose')`.
 */
export type Body<Name extends OperationName> = FieldsOf<RequestOf<Name>>
