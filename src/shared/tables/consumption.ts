// What crosses between pages, phone and server for consumption records and their accounting information.
import type { PictureState } from '../codes/invoices'
import type { AutoState, CostKind, FillState, RecordOrder } from '../codes/lines'
import type { Allowance } from '../records/claim'
import type { UploadedFile } from '../records/invoice'
import type { HandedLine, LineInput } from '../records/line'
import type {
  AccountingChoiceRecord,
  AccountingRowRecord,
  DeptRefRecord,
  UserRefRecord,
} from '../records/shared'
import type { Given } from './given'

/** What is sent with each operation; what it answers stands beside the records. */
export interface ConsumptionRequests {
  reimLineAdd: LineInput
  reimLineUpdate: LineInput & { lineId: string; autoStatus: typeof AutoState.saved }
  reimLineDelete: { lineIds: string[] }
  /** hands records over to a colleague, who is to claim them */
  replaceReim: { lineIds: string[]; applyBy: string }
  consumeQueryByMonth: {
    page: number
    limit: number
    reimItem: CostKind | ''
    startDate: string
    endDate: string
    reimItems: CostKind[]
    sort: RecordOrder | ''
  }
  managerQueryCount: undefined
  managerQueryFill: { page: number; limit: number; fillState: FillState }
  /** what the upload answered, also as the text that it came in */
  reimUpload: UploadedFile[] | string
  reimDelete: { invoiceId: string } | { fileId: string }
  reimFileGet: { fileId: string }
  /** pictures by whether a claim holds them, or checked invoices */
  reimfileQuery: { page: number; limit: number; reimNo?: PictureState }
  allowance_amount: { startDate: string; endDate: string; userId: string }
  update_allowance_amount: { recordId: string } & Pick<Allowance, 'realTravelAllewanAmount'>

  // No page calls these.
  reimLineGet: undefined
  reimLineQuery: undefined
}

/** Records under their storage key. */
export interface ConsumptionStorage {
  /** the records that are chosen for a claim */
  consume: HandedLine[]
  /** the record that the editor or the detail page opens with */
  editor: HandedLine
  /** the companions of the claim under way */
  retinues: UserRefRecord[]
  /** the accounting rows of the last form, and the department that bore its cost */
  accountArrList: AccountingRowRecord[]
  feepartInfo: DeptRefRecord
}

/** Messages by their channel. */
export interface ConsumptionChannels {
  /** what a form has left to claim when it is left: nothing once the claim was submitted */
  checkedbilllist: { reimLines: HandedLine[]; retinues: UserRefRecord[] }
  deleteConsume: { lineId: string }
  /** a record was made from an invoice: the pages on that road close */
  returnbill: ''
  accountListNoti: AccountingChoiceRecord
  /** the accounting rows as JSON text, from the block to its form */
  accountarr: string
}

/** What each page is opened with. */
export interface ConsumptionPages {
  'components/common/account-info-list': { code: Given; index: Given }
  'components/consume/add-consume': {
    index?: Given
    lineId?: Given
    modifystate?: Given
    iscopy?: 'true' | 'false'
    from?: Given
    scan?: '1'
    fromtag?: 'consumelist'
    itemType?: Given
    showDeleteBox?: '1'
  }
  'components/consume/consume': Record<never, never>
  'components/consume/consume-detail': { index?: Given }
  'components/consume/consume-list': {
    from?: Given
    page?: 'xiaofei'
    itemType?: Given
    limit?: Given
    pagefrom?: Given
  }
}
