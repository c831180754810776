// Storage keys, channels and page parameters for consumption records and their accounting information.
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

/** The page that has opened the list or the editor of consumption records: the claim form, or an invoice's page. */
export const RecordSource = { form: '1', invoice: 'bill' } as const
export type RecordSource = CodeOf<typeof RecordSource>

/** Stored records, by their storage key. */
export interface ConsumptionStorage {
  /** the records that are chosen for a claim, or to be handed over to a colleague */
  consume: PassedLine[]
  /** the record that the editor or the detail page opens with */
  editor: PassedLine
  /** the companions in the claim form */
  retinues: UserRefRecord[]
  /** the accounting rows of the last form, whose values the next new form proposes */
  accountArrList: AccountingRowRecord[]
  /** the cost department of the last form, which the next new form proposes */
  feepartInfo: DeptRefRecord
}

/** Messages, by their channel. */
export interface ConsumptionChannels {
  /** The claim form was closed. `reimLines` has the records that were in it, `[]` if the claim was submitted. */
  checkedbilllist: { reimLines: PassedLine[]; retinues: UserRefRecord[] }
  /** the id of a record that was deleted in its editor */
  deleteConsume: { lineId: string }
  /** The user has created a record from an invoice. The record's editor and the invoice's page close. */
  returnbill: ''
  /** the accounting value that was picked for a row */
  accountListNoti: AccountingChoiceRecord
  /** the company's accounting types in JSON, from the widget `account-info` to its form; "" if they can't be loaded */
  accountarr: string
}

/** The parameters of each page. */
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
