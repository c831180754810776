// Storage keys, channels and page parameters for the user's own profile, contacts, invoice titles, quotas and orders.
import type { Role } from '#domain/codes/approvals'
import type { Flag } from '#domain/codes/flags'
import type { OrderTab } from '#domain/codes/orders'
import type { IdentityType } from '#domain/codes/people'
import type { Contact } from '#domain/records/contact'
import type { InvoiceTitle } from '#domain/records/title'
import type { ContactForm, ContactsFor, QuotaReader, TitleForm } from './codes'
import type { BadgeCountRecord, ParamValue } from './page-params'

export interface PersonalStorage {
  /** the server's id of the last SMS code for a new mobile number */
  phonemsgKey: string
  /** the server's id of the last SMS code for a new payment password */
  paymsgKey: string

  // The user's profile, stored by the page `my`:
  realName: string
  'director.name': string
  /** name of the user's level in the company */
  jobTitle: string
  dept: string
  company: string

  /** the contact that the page `add-contact` edits */
  ContactInfo: Contact
  /** the invoice title that the page `add-company` shows or edits */
  CompanyInfo: InvoiceTitle
}

export interface PersonalChannels {
  /** The user has saved their profile. */
  updateSuccess: 'success'
  /** The user has saved an identity document other than the main one. */
  'my-info-otherCard': 'refresh'
  /** the bank branch that the user has chosen, its number before its name: 900000000001--示例银行北京分行 */
  openBank: string
  /** the approver that the user has chosen for a quota application */
  applyperson: { userId: string; name: string }

  // The next three channels update the badges on the tabs 待处理 and 已确认 of flights, hotels and insurance policies.
  flystate: BadgeCountRecord
  hotelstate: BadgeCountRecord
  insstate: BadgeCountRecord
  /** The user has cancelled a flight or hotel order on the order's own page. Lists of orders then reload. */
  cancelOrder: { result: 'cancel' }
  /** The user has requested the refund of an insurance policy. The list of policies then reloads. */
  deleteRefund: { result: 'deleteRefund' }
}

/** How many orders are in progress (`p`), and how many are confirmed (`c`). */
interface CountsParams {
  p?: ParamValue
  c?: ParamValue
}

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

  /**
   * How many orders are in progress, and how many are confirmed: `fp` and `fc` for flights, `hp` and `hc` for hotels,
   * `ip` and `ic` for insurance. For the tab `selected`, pass `p` and `c` instead.
   */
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
