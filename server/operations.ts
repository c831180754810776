// How a family of operations is written: one function for each operation of the client's table.
import type { DataOf, OperationName, SentWith } from '../src/shared/operations'
import type { ResponseRecord } from '../src/shared/records/response'
import type { Fields, FieldsOf } from './fields'
import type { Employee } from './tables'
import type { World } from './world'

/** A request, by what is sent with it. */
export interface HandlerRequest<Sent = unknown> {
  /** Who is asking, known from the session alone: no id in a request decides whose data is read or changed. */
  readonly user: Employee
  readonly token: string
  /** whose session this is, or was before it ended; undefined for whoever came without one */
  readonly sessionUserId: string | undefined
  /** the server's clock, in milliseconds */
  readonly now: () => number
  /** the JSON body, or the query string of an operation that has one */
  readonly body: FieldsOf<Sent>
  /** the body as it came, for the one operation that sends no JSON */
  readonly text: string
  /** the address that this server was asked at */
  readonly origin: string
  /** the files of a form */
  readonly files: readonly File[]
}

/** The same before anybody knows the operation. Its fields can be taken for those of each. */
export interface UntypedRequest extends HandlerRequest {
  readonly body: Fields<never>
}

type Answer<T> = ResponseRecord<T> | Promise<ResponseRecord<T>>

/** One function for each operation. */
export type Handlers = {
  [Name in OperationName]: (call: HandlerRequest<SentWith<Name>>) => Answer<DataOf<Name>>
}

/** Some of them. A name that no operation has fails here, a missing one where all families come together. */
export const defineHandlers = <Family extends Partial<Handlers>>(
  create: (world: World) => Family & { [Unknown in Exclude<keyof Family, OperationName>]: never },
): ((world: World) => Family) => create

/** What is sent with an operation, as its handler reads it. */
export type Body<Name extends OperationName> = FieldsOf<SentWith<Name>>
