// Every operation of the API server, one entry for each: its path, what is sent and what is answered.
// The client makes its functions from them and the sample server its routes.
//
// How one is called (`api.ts` does it): a POST to the server's address and the path, with a JSON body unless the entry
// tells otherwise. The header `x-auth-token` has what `login` answered, or "0"; `kvt-api-version`, `kvt-client-version`
// and `kvt-client-os` say who asks. The answer is `{ retCode, retMsg, data }` under HTTP 200, refusals too:
// - 200: done, with its data.
// - 400: refused; 500: failed. The user reads `retMsg`.
// - 501, of `flyCreateOrderCheck` alone: a question. The user reads `retMsg`, and who means it goes on to `flyOrderCreate`.
// - 600: nothing was found. The page that asked has its own way to tell it.
// A server may write codes as numbers and amounts as texts: pages get what the types say, by the table in `kinds.ts`.
// HTTP 401 means that the session is over: the client forgets the token and leads to the sign-in page.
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

/** What is sent with an operation. */
export type SentWith<Name extends OperationName> = (typeof entries)[Name]['sent']
/** What it answers where it succeeds. */
export type DataOf<Name extends OperationName> = (typeof entries)[Name]['data']

export type { Operation }
