// All operations of the API server, by name: their paths, and the types of their requests and responses. The client's
// functions and the sample server's routes are made from this table.
//
// The client sends a POST request to the server's address and the path, with a JSON body unless the operation says
// otherwise. The header `x-auth-token` contains the session token that `login` returned, or "0" without a session;
// `kvt-api-version`, `kvt-client-version` and `kvt-client-os` describe the client.
//
// The server responds with HTTP status 200 and `{ retCode, retMsg, data }`, even if it refuses the request. `retCode`
// is:
// - 200: success. `data` contains the operation's data.
// - 400: refused; 500: failed. The client shows `retMsg`.
// - 501, only for `flyCreateOrderCheck`: the user has to confirm. The client shows `retMsg` as a question, and sends
//   `flyOrderCreate` if the user agrees.
// - 600: nothing was found. The page shows `retMsg` or a message of its own.
//
// HTTP status 401 means that the session has ended: the client removes the token and opens the sign-in page.
//
// A server may send codes as numbers and amounts as texts: `api` converts them by the table in `field-types.ts`.
import { approvals } from './approvals'
import { claims } from './claims'
import { consumption } from './consumption'
import { flights } from './flights'
import { home } from './home'
import { hotels } from './hotels'
import { invoices } from './invoices'
import { loans } from './loans'
import type { Operation } from './operation'
import { people } from './people'
import { personal } from './personal'
import { services } from './services'
import { trips } from './trips'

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
