// Who answers what, and what the world starts with. Both lists run from top to bottom.
import { accountingData } from './accounting'
import { approvals } from './approvals'
import { claims } from './claims'
import { consumption } from './consumption'
import { contacts } from './contacts'
import { counts } from './counts'
import { flights } from './flights'
import { flightBooking } from './flights-booking'
import { flightChanges } from './flights-changes'
import { hotels } from './hotels'
import { hotelBooking } from './hotels-booking'
import { insurance } from './insurance'
import { invoices } from './invoices'
import { journeys } from './journeys'
import { loans } from './loans'
import { masterData } from './master-data'
import { meals } from './meals'
import { messageCentre } from './messages'
import { payments } from './payments'
import { people } from './people'
import { quotas } from './quotas'
import { signIn } from './sign-in'
import { travelStandards } from './standards'
import { titles } from './titles'
import { travellers } from './travellers'
import { trips } from './trips'
import { unused } from './unused'
import { uploads } from './uploads'
import type { Family, World } from './world'
import { seedClaims } from './world/claims'
import { seedConsumption } from './world/consumption'
import { seedFlights } from './world/flights'
import { seedFlightChanges } from './world/flights-changes'
import { seedHotels } from './world/hotels'
import { seedLoans } from './world/loans'
import { seedMessages } from './world/messages'
import { seedPeople } from './world/people'
import { seedPictures } from './world/pictures'
import { seedQuotas } from './world/quotas'
import { seedReceipts } from './world/receipts'
import { seedTravellers } from './world/travellers'
import { seedTrips } from './world/trips'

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
