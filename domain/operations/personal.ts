// API operations for the user's own data: profile, contacts, invoice titles, quotas.
import type { IdentityType } from '../codes/people'
import type { Contact } from '../records/contact'
import type { QuotaMovement, QuotaRequest } from '../records/quota'
import type { Paged } from '../records/response'
import type { Certificate, NewPassword, ProfileUpdate, Staff } from '../records/staff'
import type { CompanyCard, InvoiceTitle } from '../records/title'
import type { TravelStandard } from '../records/traveller'
import { operation } from './operation'

/**
 * Declares the calls with which users read and change their own data, as pairs of a path and the
 * types of request and response. Entries with one type argument, such as `userUpdate` or
 * `personDelete`, leave the response `unknown`, because no page uses its data. By default the
 * request travels as a JSON body. Entries marked "query" send one parameter in the address
 * instead, so `companyDelete` gives `?infoId=` and the id; their request types must therefore keep
 * to a single field. Several request types are cut from record types with `Pick` or `Omit`, so a
 * change to `Contact`, `Staff` or `InvoiceTitle` also changes what these calls accept.
 */
export const personal = {
  userUpdate: operation<ProfileUpdate>('/kvt-ent/ent/staff/update'),
  userEdit: operation<Pick<Staff, 'portraitKey' | 'sex' | 'jobTitle'>>('/kvt-ent/ent/staff/edit'),
  /** adds or changes an identity document. `certificateNo` is the record's key, "" for a new document. */
  certificateAdd: operation<Certificate & { userId: string }>('/kvt-ent/ent/user/certificate/add'),
  certificateGetTypes: operation<{ userId: string; certificateNo: string }, Record<string, IdentityType>[]>(
    '/kvt-ent/ent/user/certificate/get/types',
  ),
  cnapsQuery: operation<
    { areaCode: string; cnaps: string; openBankName: string },
    { cnapsNo: string; openBankName: string }[]
  >('/kvt-mst/mst/cnaps/query'),
  mobileModify: operation<{ newMobile: string; msgCode: string; msgKey: string }>(
    '/kvt-sys/sys/user/modify_mobile',
  ),
  payChange: operation<{ phone: string } & NewPassword>('/kvt-pay/pay/password/modify'),

  defaulContact: operation<undefined, { contactName: string; contactMobile: string }>(
    '/kvt-ent/ent/contact/person/get_default',
  ),
  personQuery: operation<{ contactName: string; page: number; limit: number }, Paged<Contact>>(
    '/kvt-ent/ent/contact/person/query',
  ),
  personAdd: operation<Pick<Contact, 'contactName' | 'contactMobile'>[]>('/kvt-ent/ent/contact/person/add'),
  personUpdate: operation<Omit<Contact, 'firstLetter'>>('/kvt-ent/ent/contact/person/update'),
  personDelete: operation<{ contactId: string }>('/kvt-ent/ent/contact/person/delete'),

  companyQuery: operation<{ userId: string }, { invoice: InvoiceTitle[] }>('/kvt-ent/ent/invoice/get/user', {
    argument: 'query',
  }),
  compnayAdd: operation<Omit<InvoiceTitle, 'infoId' | 'infoKind'>>('/kvt-ent/ent/invoice/add/user'),
  companyEdit: operation<Omit<InvoiceTitle, 'infoKind'>>('/kvt-ent/ent/invoice/edit/user'),
  companyDelete: operation<{ infoId: string }>('/kvt-ent/ent/invoice/delete', { argument: 'query' }),
  orgGet: operation<{ orgId: string }, CompanyCard>('/kvt-mst/mst/org/get'),

  costMy: operation<undefined, TravelStandard>('/kvt-tem/bgt/coststd/my'),
  quotaQuery: operation<{ page: number; limit: number }, Paged<QuotaMovement>>(
    '/kvt-tem/tem/quota/official/detail/list',
  ),
  quotaApplyQuery: operation<undefined, { userId: string; userName: string }[]>(
    '/kvt-tem/tem/quota/official/approver/query',
  ),
  /** applies for a new meal quota, which ends on `quotaEndDate`. Without this date, the quota is permanent. */
  quotaApply: operation<{
    /**
     * Has to be set by the caller, as the type requires it. `quotaApproval` looks up a request by
     * a field of the same name.
     */
    applyNo: string
    /**
     * A text, not a number: "50" compiles, 50 doesn't, so a calculated quota has to be converted
     * first.
     */
    targetQuota: string
    /**
     * An id, not a name. `quotaApplyQuery` returns pairs of `userId` and `userName` from the
     * approver path.
     */
    approverId: string
    /**
     * Leave the key out or set it to undefined for a permanent quota, since JSON drops undefined
     * properties. An empty text would still be sent as a value.
     */
    quotaEndDate?: string
    /**
     * Required, unlike the date above: a form without a remark still has to pass a text, if only
     * "".
     */
    remark: string
  }>('/kvt-tem/tem/quota/official/apply'),
  quotaApproval: operation<{ applyNo: string }, QuotaRequest>('/kvt-tem/tem/quota/official/approve/detail', {
    argument: 'query',
  }),

  // The API also has the operations below. No page calls them.
  compnayDetail: operation<undefined>('/kvt-ent/ent/invoice/detail', { argument: 'query' }),
  flyRecordQuery: operation<undefined>('/kvt-tem/tem/record/flight/my'),
  myLodgingQuery: operation<undefined>('/kvt-tem/bgt/lodging/query'),
  quotaConfirm: operation<undefined>('/kvt-tem/tem/quota/official/approve'),
  quotaCurrent: operation<undefined>('/kvt-tem/tem/quota/official/current'),
}
