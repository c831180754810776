// What crosses between pages for consumption records and their accounting information.
import type { ClaimType } from '../codes/claims'
import type { CodeOf } from '../codes/code'
import type { Flag } from '../codes/flags'
import type { ChangeState } from '../codes/lines'
import type { PassedLine } from '../records/line'
import type {
  AccountingChoiceRecord,
  AccountingRowRecord,
  DeptRefRecord,
  UserRefRecord,
} from '../records/shared'
import type { ParamValue } from './page-params'

/** Whence the list and the editor of records are opened: from a claim's form, or with an invoice. */
export const RecordSource = { form: '1', invoice: 'bill' } as const
export type RecordSource = CodeOf<typeof RecordSource>

/** Records under their storage key. */
export interface ConsumptionStorage {
  /** the records that are chosen for a claim */
  consume: PassedLine[]
  /** the record that the editor or the detail page opens with */
  editor: PassedLine
  /** the companions of the claim under way */
  retinues: UserRefRecord[]
  /** the accounting rows of the last form, and the department that bore its cost */
  accountArrList: AccountingRowRecord[]
  feepartInfo: DeptRefRecord
}

/** Messages by their channel. */
export interface ConsumptionChannels {
  /** what a form has left to claim when it is left: nothing once the claim was submitted */
  checkedbilllist: { reimLines: PassedLine[]; retinues: UserRefRecord[] }
  deleteConsume: { lineId: string }
  /** a record was made from an invoice: the pages on that road close */
  returnbill: ''
  accountListNoti: AccountingChoiceRecord
  /** the company's accounting types as JSON text, from the block to its form; "" where they can't be had */
  accountarr: string
}

/** What each page is opened with. */
export interface ConsumptionPages {
  'components/common/account-info-list': { code: ParamValue; index: ParamValue }
  'components/consume/add-consume': {
    index?: ParamValue
    lineId?: ParamValue
    modifystate?: ChangeState
    iscopy?: 'true' | 'false'
    from?: RecordSource
    scan?: typeof Flag.yes
    fromtag?: 'consumelist'
    itemType?: ClaimType
    showDeleteBox?: typeof Flag.yes
  }
  'components/consume/consume': Record<never, never>
  'components/consume/consume-detail': { index?: ParamValue }
  'components/consume/consume-list': {
    from?: RecordSource
    page?: 'xiaofei'
    itemType?: ClaimType
    limit?: ParamValue
    pagefrom?: 'normal'
  }
}
