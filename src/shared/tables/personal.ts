// Storage keys, channels and page parameters for the user's own profile, contacts, invoice titles, quotas and orders.
import type { Role } from '../codes/approvals'
import type { Flag } from '../codes/flags'
import type { OrderTab } from '../codes/orders'
import type { ContactForm, ContactsFor, QuotaReader, TitleForm } from '../codes/pages'
import type { IdentityType } from '../codes/people'
import type { Contact } from '../records/contact'
import type { OrderCountRecord } from '../records/shared'
import type { InvoiceTitle } from '../records/title'
import type { ParamValue } from './page-params'

/** Stored records, by their storage key. */
export interface PersonalStorage {
  /** key of the last SMS code for a new mobile number, which is sent together with the code */
  phonemsgKey: string
  /** the same for a new payment password */
  paymsgKey: string

  /** the user's data for the older pages */
  realName: string
  'director.name': string
  /** name of the user's level in the company */
  jobTitle: string
  dept: string
  company: string

  /** the contact that is edited */
  ContactInfo: Contact
  /** the invoice title that is viewed or edited */
  CompanyInfo: InvoiceTitle
}

/** Messages, by their channel. */
export interface PersonalChannels {
  /** the profile was saved */
  updateSuccess: 'success'
  /** a further identity document was saved */
  'my-info-otherCard': 'refresh'
  /** the bank branch that was chosen: its number, "--" and its name */
  openBank: string
  /** the approver who was chosen for a request for another quota */
  applyperson: { userId: string; name: string }

  /** counts for the badges of the order tabs */
  flystate: OrderCountRecord
  hotelstate: OrderCountRecord
  insstate: OrderCountRecord
  /** A flight or hotel order was cancelled: lists reload. */
  cancelOrder: { result: 'cancel' }
  /** The refund of an insurance policy was requested: the list reloads. */
  deleteRefund: { result: 'deleteRefund' }
}

/** The numbers of orders in progress (`p`) and confirmed (`c`). */
interface CountsParams {
  p?: ParamValue
  c?: ParamValue
}

/** The parameters of each page. */
export interface PersonalPages {
  'components/personal/main': Record<never, never>
  'components/personal/main-plk': Record<never, never>
  'components/personal/my': Record<never, never>
  'components/personal/info': Record<never, never>
  'components/personal/edit': Record<never, never>
  'components/personal/my-info': Record<never, never>
  'components/personal/my-info-otherCard': {
    certificateNo?: ParamValue
    certificateType?: IdentityType
    certificateId?: ParamValue
    isReserved?: Flag
  }
  'components/personal/open-bank-select': Record<never, never>
  'components/personal/change-mail': { mail: ParamValue }
  'components/personal/change-phone': { phone: ParamValue }

  'components/personal/my-settings': Record<never, never>
  'components/personal/settings': Record<never, never>
  'components/personal/change': Record<never, never>
  'components/personal/pay-change': Record<never, never>
  'components/personal/pay-forget': Record<never, never>
  'components/personal/version': Record<never, never>
  'components/personal/version-zr': Record<never, never>

  'components/personal/common-info': Record<never, never>
  'components/personal/contact': { from?: ContactsFor }
  'components/personal/add-contact': { from?: ContactForm }
  'components/personal/address': Record<never, never>
  'components/personal/add-address': Record<never, never>

  'components/personal/card': Record<never, never>
  'components/personal/my-card': Record<never, never>
  'components/personal/enterprise-card': Record<never, never>
  'components/personal/add-company': { type: TitleForm }

  'components/personal/travel-standard': Record<never, never>
  'components/personal/transaction': Record<never, never>
  'components/personal/change-quota': Record<never, never>
  'components/personal/mealStand-change': Record<never, never>
  'components/personal/apply-query': Record<never, never>
  'components/personal/quota-approval': {
    no: ParamValue
    role: Role
    from?: QuotaReader
    index?: ParamValue
    taskId?: ParamValue
  }

  /** `p` and `c` are for the tab shown first, the other counts for flights (`f`), hotels (`h`) and insurance (`i`) */
  'components/personal/order/order-main': CountsParams & {
    selected?: `tab${0 | 1 | 2 | 3}`
    fp?: ParamValue
    fc?: ParamValue
    hp?: ParamValue
    hc?: ParamValue
    ip?: ParamValue
    ic?: ParamValue
  }
  'components/personal/order/fly-main-order': CountsParams
  'components/personal/order/hotel-main-order': CountsParams
  'components/personal/order/ins-main-order': CountsParams
  'components/personal/order/meal-main-order': Record<never, never>
  'components/personal/order/fly-order': { state: OrderTab }
  'components/personal/order/hotel-order': { state: OrderTab }
  'components/personal/order/insurance-order': { state: OrderTab }
  'components/personal/order/meal-order': { state?: OrderTab }
}
