// API operations for consumption records, for receipts, and for travel allowances.
import type { PictureState } from '../codes/invoices'
import type { AutoState, CostKind, FillState, RecordSorting } from '../codes/lines'
import type { Allowance } from '../records/claim'
import type { Invoice, InvoiceRow, UploadedFile } from '../records/invoice'
import type { ConsumeLine, LineInput } from '../records/line'
import type { Paged } from '../records/response'
import { operation } from './operation'

export const consumption = {
  reimLineAdd: operation<LineInput, string>('/kvt-tem/tem/reimline/add'),
  reimLineUpdate: operation<LineInput & { lineId: string; autoStatus: typeof AutoState.saved }, string>(
    '/kvt-tem/tem/reimline/update',
  ),
  reimLineDelete: operation<{ lineIds: string[] }>('/kvt-tem/tem/reimline/delete'),
  /** hands consumption records over to the colleague with the id `applyBy`, who then claims them */
  replaceReim: operation<{ lineIds: string[]; applyBy: string }>('/kvt-tem/tem/reimline/delegate'),
  consumeQueryByMonth: operation<
    {
      page: number
      limit: number
      reimItem: CostKind | ''
      startDate: string
      endDate: string
      reimItems: CostKind[]
      sort: RecordSorting | ''
    },
    /** Each item contains the records of one month: `{ "2024-05": records }`. `totalCount` counts the records. */
    Paged<Record<string, ConsumeLine[]>>
  >('/kvt-tem/tem/reimline/query_month'),
  managerQueryCount: operation<undefined, { totalCount: number }>('/kvt-tem/tem/reimline/query_count'),
  managerQueryFill: operation<{ page: number; limit: number; fillState: FillState }, Paged<ConsumeLine>>(
    '/kvt-tem/tem/reimline/query_fill',
  ),
  /** Registers uploaded pictures as receipts. Send the list that `fileUpload` has returned, as JSON text or parsed. */
  reimUpload: operation<
    UploadedFile[] | string,
    /** the new file ids, in the order of the request */
    string[]
  >('/kvt-tem/tem/reimfile/add'),
  reimDelete: operation<{ invoiceId: string } | { fileId: string }>('/kvt-tem/tem/reimfile/delete'),
  reimFileGet: operation<{ fileId: string }, Invoice>('/kvt-tem/tem/reimfile/get'),
  /**
   * returns a list of the user's receipts. `reimNo` selects the list:
   * - undefined: checked invoices
   * - `PictureState.claimed`: pictures in active claims
   * - `PictureState.free`: all other pictures
   */
  reimfileQuery: operation<{ page: number; limit: number; reimNo?: PictureState }, Paged<InvoiceRow>>(
    '/kvt-tem/tem/reimfile/query',
  ),
  allowance_amount: operation<
    { startDate: string; endDate: string; userId: string },
    { allowanceAmount: number; travelAllewanDays: number; travelStandard: number }
  >('/kvt-tem/tem/reim/allowance_amount'),
  update_allowance_amount: operation<
    { recordId: string } & Pick<Allowance, 'realTravelAllewanAmount'>,
    { actualAmount: number }
  >('/kvt-tem/tem/user/travel/record/update'),

  // The API also has the operations below. No page calls them.
  reimLineGet: operation<undefined>('/kvt-tem/tem/reimline/get'),
  reimLineQuery: operation<undefined>('/kvt-tem/tem/reimline/query'),
}
