// The handlers of all operations, and the functions that create the sample data.
import { accountingData } from './accounting'
import { approvals } from './approvals/approvals'
import { allowances, claims } from './claims/claims'
import { consumption } from './claims/consumption'
import { invoices } from './claims/invoices'
import { contacts } from './contacts'
import { counts } from './counts'
import { uploads } from './files/uploads'
import { flightBooking } from './flights/booking'
import { flightChanges, flightRechs, flightRefunds } from './flights/changes'
import { flights } from './flights/search'
import { hotelBooking } from './hotels/booking'
import { hotels } from './hotels/search'
import { insurance } from './insurance/insurance'
import { journeys } from './journeys'
import { loans, repayments } from './loans'
import { masterData } from './master-data'
import { meals } from './meals'
import { messageCentre } from './messages'
import type { Handlers } from './operations'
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
import { otherMatters, trips } from './trips'
import { unused } from './unused'
import type { World } from './world'

/**
 * Creates the handlers of all operations, and registers all kinds of applications in the approval workflow. The sample
 * data contains applications, so call `handlers` before the functions in `seeds`.
 */
export const handlers = (world: World): Handlers => ({
  ...signIn(world),
  ...people(world),
  ...masterData(world),
  ...accountingData(world),
  ...messageCentre(world),
  ...uploads(world),
  ...approvals(world),
  ...trips(world),
  ...otherMatters(world),
  ...consumption(world),
  ...invoices(world),
  ...claims(world),
  ...allowances(world),
  ...loans(world),
  ...repayments(world),
  ...counts(world),
  ...travelStandards(world),
  ...travellers(world),
  ...flights(world),
  ...flightBooking(world),
  ...flightChanges(world),
  ...flightRefunds(world),
  ...flightRechs(world),
  ...insurance(world),
  ...hotels(world),
  ...hotelBooking(world),
  ...journeys(world),
  ...meals(world),
  ...payments(world),
  ...quotas(world),
  ...contacts(world),
  ...titles(world),
  // Must be last: some unused operations have the path of a used one, and the server uses the first handler.
  ...unused(world),
})

/** The functions that add the sample data. They run in this order, because some need the data of earlier ones. */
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
