// Storage keys, channels and page parameters for consumption records and their accounting information.
import type { ClaimType } from '#domain/codes/claims'
import type { CodeOf } from '#domain/codes/code'
import type { Flag } from '#domain/codes/flags'
import type { ChangeState } from '#domain/codes/lines'
import type { PassedLine } from '#domain/records/line'
import type { AccountingRowRecord, UserRefRecord } from '#domain/records/shared'
import type { DeptRefRecord } from './home'
import type { ParamValue } from './page-params'

/** The page that has opened the list or the editor of consumption records: the claim form, or an invoice's page. */
export const RecordSource = { form: '1', invoice: 'bill' } as const
export type RecordSource = CodeOf<typeof RecordSource>

export interface ConsumptionStorage {
  /** the consumption records that are chosen for a claim, or to be delegated to a colleague (代报销) */
  consume: PassedLine[]
  /** the consumption record that the page `add-consume` edits or copies, or that the page `consume-detail` shows */
  editor: PassedLine
  /** the consumers and the companions in the claim form */
  retinues: UserRefRecord[]
  /** the accounting information of the form that was submitted last; new forms propose it */
  accountArrList: AccountingRowRecord[]
  /** the cost department of the form that was submitted last; new forms propose it */
  feepartInfo: DeptRefRecord
}

export interface ConsumptionChannels {
  /** The claim form was closed. `reimLines` has its consumption records, `[]` after the claim was submitted. */
  checkedbilllist: { reimLines: PassedLine[]; retinues: UserRefRecord[] }
  /** the id of a consumption record that was deleted in its editor */
  deleteConsume: { lineId: string }
  /** The user has created a consumption record from an invoice: the pages of the invoice and the record close. */
  returnbill: ''
  /** the value that the user has picked for a row of a form's accounting information */
  accountListNoti: AccountingChoiceRecord
  /** the company's accounting types as JSON, which the widget `account-info` has loaded */
  accountarr: string
}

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

/**
 * The value that the user has picked for a row of a form's accounting information. An empty `item.name` clears the row.
 */
export interface AccountingChoiceRecord {
  /** code of the accounting type, such as "PROJECT" (项目) */
  type: string
  /** index of the row when the picker was opened; the rows may have changed since */
  index: string
  item: { name: string; code: string }
}
