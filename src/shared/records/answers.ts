// What each operation answers in `data`. An operation that isn't listed answers something unknown.
import type { OperationName } from '../operations'
import type { ApprovalAnswers } from './approval'
import type { ClaimAnswers } from './claim'
import type { ContactAnswers } from './contact'
import type { FlightAnswers } from './flight'
import type { HotelAnswers } from './hotel'
import type { InsuranceAnswers } from './insurance'
import type { InvoiceAnswers } from './invoice'
import type { LineAnswers } from './line'
import type { LoanAnswers } from './loan'
import type { MealAnswers } from './meal'
import type { MessageAnswers } from './message'
import type { MasterDataAnswers, StaffAnswers } from './org'
import type { QuotaAnswers } from './quota'
import type { SignInAnswers } from './staff'
import type { TitleAnswers } from './title'
import type { TravellerAnswers } from './traveller'
import type { TripAnswers } from './trip'

interface OperationData
  extends
    ApprovalAnswers,
    ClaimAnswers,
    ContactAnswers,
    FlightAnswers,
    HotelAnswers,
    InsuranceAnswers,
    InvoiceAnswers,
    LineAnswers,
    LoanAnswers,
    MasterDataAnswers,
    MealAnswers,
    MessageAnswers,
    QuotaAnswers,
    SignInAnswers,
    StaffAnswers,
    TitleAnswers,
    TravellerAnswers,
    TripAnswers {}

/** What an operation answers where it succeeds. */
export type DataOf<Name extends OperationName> = Name extends keyof OperationData
  ? OperationData[Name]
  : unknown
