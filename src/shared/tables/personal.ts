// What crosses between pages in the user's own corner: profile, contacts, titles, quotas, orders.
import type { Role } from '../codes/approvals'
import type { Flag } from '../codes/flags'
import type { OrderTab } from '../codes/orders'
import type { ContactForm, ContactsFor, QuotaReader, TitleForm } from '../codes/pages'
import type { IdentityType } from '../codes/people'
import type { Contact } from '../records/contact'
import type { OrderCountRecord } from '../records/shared'
import type { InvoiceTitle } from '../records/title'
import type { ParamValue } from './page-params'

/** Records under their storage key. */
export interface PersonalStorage {
  /** what the last SMS code for another mobile number goes back with */
  phonemsgKey: string
  /** the same for the payment password */
  paymsgKey: string

  /** the user as the older pages show him */
  realName: string
  'director.name': string
  /** the name of his level */
  jobTitle: string
  dept: string
  company: string

  /** the contact that is edited */
  ContactInfo: Contact
  /** the invoice title that is viewed or edited */
  CompanyInfo: InvoiceTitle
}

/** Messages by their channel. */
export interface PersonalChannels {
  /** the profile was saved */
  updateSuccess: 'success'
  /** a further identity document was saved */
  'my-info-otherCard': 'refresh'
  /** the bank branch chosen: its number, "--" and its name */
  openBank: string
  /** who is to approve another quota */
  applyperson: { userId: string; name: string }

  /** counts for the badges of the order tabs */
  flystate: OrderCountRecord
  hotelstate: OrderCountRecord
  insstate: OrderCountRecord
  /** a flight or hotel order was cancelled: lists load again */
  cancelOrder: { result: 'cancel' }
  /** an insurance was given back: its list loads again */
  deleteRefund: { result: 'deleteRefund' }
}

/** How many orders are pending and confirmed. */
interface CountsParams {
  p?: ParamValue
  c?: ParamValue
}

/** What each page is opened with. */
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

  /** with the counts of the kind shown first, and of flights, hotels and insurances */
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
