// Who answers what, and what the world starts with. Both lists run from top to bottom.
import { accountingData } from './accounting'
import { approvals } from './approvals/approvals'
import { claims } from './claims/claims'
import { consumption } from './claims/consumption'
import { invoices } from './claims/invoices'
import { contacts } from './contacts'
import { counts } from './counts'
import { uploads } from './files/uploads'
import { flightBooking } from './flights/booking'
import { flightChanges } from './flights/changes'
import { flights } from './flights/search'
import { hotelBooking } from './hotels/booking'
import { hotels } from './hotels/search'
import { insurance } from './insurance/insurance'
import { journeys } from './journeys'
import { loans } from './loans'
import { masterData } from './master-data'
import { meals } from './meals'
import { messageCentre } from './messages'
import { payments } from './payments'
import { people } from './people'
import { quotas } from './quotas'
import { seedClaims } from './seed/claims'
import { seedConsumption } from './seed/consumption'
import { seedFlights } from './seed/flights'
import { seedFlightChanges } from './seed/flights-changes'
import { seedHotels } from './seed/hotels'
import { seedLoans } from './seed/loans'
import { seedMessages } from './seed/messages'
import { seedPeople } from './seed/people'
import { seedPictures } from './seed/pictures'
import { seedQuotas } from './seed/quotas'
import { seedReceipts } from './seed/receipts'
import { seedTravellers } from './seed/travellers'
import { seedTrips } from './seed/trips'
import { signIn } from './sign-in/sign-in'
import { travelStandards } from './standards'
import { titles } from './titles'
import { travellers } from './travellers'
import { trips } from './trips'
import { unused } from './unused'
import type { Family, World } from './world'

export const families: Family[] = [
  signIn,
  people,
  masterData,
  accountingData,
  messageCentre,
  uploads,
  approvals,
  trips,
  consumption,
  invoices,
  claims,
  loans,
  counts,
  travelStandards,
  travellers,
  flights,
  flightBooking,
  flightChanges,
  insurance,
  hotels,
  hotelBooking,
  journeys,
  meals,
  payments,
  quotas,
  contacts,
  titles,
  unused,
]

export const seeds: ((world: World) => void)[] = [
  seedPeople,
  seedPictures,
  seedTrips,
  seedLoans,
  seedReceipts,
  seedConsumption,
  seedClaims,
  seedTravellers,
  seedFlights,
  seedFlightChanges,
  seedHotels,
  seedQuotas,
  seedMessages,
]
