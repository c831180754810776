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

/** From where the list and the editor of consumption records were opened: the claim form, or an invoice. */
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
  /** the accounting rows and the cost department of the last form, which the next form proposes */
  accountArrList: AccountingRowRecord[]
  feepartInfo: DeptRefRecord
}

/** Messages, by their channel. */
export interface ConsumptionChannels {
  /** The claim form was closed, with these records in it: none if the claim was submitted. */
  checkedbilllist: { reimLines: PassedLine[]; retinues: UserRefRecord[] }
  /** a record that was deleted in its editor */
  deleteConsume: { lineId: string }
  /** A record was created from an invoice: the pages that led there close. */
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
