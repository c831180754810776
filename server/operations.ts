// How a family of operations is written: one function for each operation of the client's table.
import type { OperationName } from '../src/shared/operations'
import type { DataOf } from '../src/shared/records/answers'
import type { ResponseRecord } from '../src/shared/records/response'
import type { Fields } from './fields'
import type { Employee } from './tables'

export interface Call {
  /** Who is asking, known from the session alone: no id in a request decides whose data is read or changed. */
  readonly user: Employee
  readonly token: string
  /** whose session this is, or was before it ended; undefined for who came without one */
  readonly owner: string | undefined
  /** when it came, by the server's clock */
  readonly time: number
  /** the JSON body */
  readonly body: Fields
  /** the query string */
  readonly query: Fields
  /** the body as it came, for the one operation that sends no JSON */
  readonly text: string
  /** the address that this server was asked at */
  readonly origin: string
  /** the files of a form */
  readonly files: readonly File[]
}

type Answer<T> = ResponseRecord<T> | Promise<ResponseRecord<T>>

export type Operations = { [Name in OperationName]?: (call: Call) => Answer<DataOf<Name>> }
