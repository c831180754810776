// Every operation of the API server, by its name: the path, and the types of the request and of the response's data.
// The client's functions and the sample server's routes are made from this table.
//
// The protocol, as `api.ts` uses it: a POST to the server's address and the path, with a JSON body unless the operation
// says otherwise. The header `x-auth-token` contains the session token that `login` returned, or "0";
// `kvt-api-version`, `kvt-client-version` and `kvt-client-os` describe the client. The response is
// `{ retCode, retMsg, data }` under HTTP 200, also if the server refuses:
// - 200: done, with the operation's data.
// - 400: refused; 500: failed. The user reads `retMsg`.
// - 501, only of `flyCreateOrderCheck`: a warning. The user reads `retMsg` and can continue with `flyOrderCreate`.
// - 600: nothing was found. The page shows its own message.
// A server may send codes as numbers and amounts as texts: `api` converts them by the table in `field-types.ts`.
// HTTP 401 means that the session has ended: the client removes the token and opens the sign-in page.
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

/** The type of an operation's request; undefined if the operation takes none. */
export type RequestOf<Name extends OperationName> = (typeof entries)[Name]['request']
/** The type of the data in a successful response. */
export type DataOf<Name extends OperationName> = (typeof entries)[Name]['data']

export type { Operation }
