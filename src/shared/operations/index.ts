// Every operation of the API server, one entry for each: its path, what is sent and what is answered.
// The client makes its functions from them and the sample server its routes.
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
