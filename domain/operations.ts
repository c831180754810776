// All operations of the API server, by name: their paths, and the types of their requests and responses. The client's
// functions and the sample server's routes are made from this table.
//
// The client sends a POST request to the server's address and the path, with a JSON body unless the operation says
// otherwise. The header `x-auth-token` contains the session token that `login` returned, or "0" without a session;
// `kvt-api-version`, `kvt-client-version` and `kvt-client-os` describe the client.
//
// The server responds with HTTP status 200 and `{ retCode, retMsg, data }`, even if it refuses the request: see
// `RetCode`. HTTP status 401 means that the session has ended. The client converts the fields of a response to the
// types in `field-types.ts`.
import { approvals } from './operations/approvals'
import { claims } from './operations/claims'
import { consumption } from './operations/consumption'
import { flights } from './operations/flights'
import { home } from './operations/home'
import { hotels } from './operations/hotels'
import { invoices } from './operations/invoices'
import { loans } from './operations/loans'
import type { Operation } from './operations/operation'
import { people } from './operations/people'
import { personal } from './operations/personal'
import { services } from './operations/services'
import { trips } from './operations/trips'

const entries = {
  ...approvals,
  ...claims,
  ...consumption,
  ...flights,
  ...home,
  ...hotels,
  ...invoices,
  ...loans,
  ...people,
  ...personal,
  ...services,
  ...trips,
}

export type OperationName = keyof typeof entries
export const operations: Readonly<Record<OperationName, Operation>> = entries

/** The type of an operation's request, undefined if it has none. */
export type RequestOf<Name extends OperationName> = (typeof entries)[Name]['request']
/** The type of the data in a successful response. */
export type DataOf<Name extends OperationName> = (typeof entries)[Name]['data']

export type { Operation }
