import { useOptionalData } from '@/composables/forms/use-optional-data'
import { requestRecords } from '@/composables/lists/use-selection'
import { retryOnce } from '@/composables/sending/outcomes'
import { sentKinds } from '@/composables/sending/sent-kinds'
import { useInterruptedSubmissions, useTrackedSend } from '@/composables/sending/use-pending-store'
import { matchesAll, useRowForm } from '@/composables/sending/use-row-form'
import { useShared, type Api } from '@/shared'
import { AutoState, RecordSorting } from '@/shared/codes/lines'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf, rowsOf } from '@/shared/outcomes'
import type { ConsumeLine, LineInput } from '@/shared/records/line'
import { formOf } from './record-form'

/**
 * Converts a record for a comparison. The server writes days and amounts in another format than the form, so convert
 * both the server's record and the one from the form.
 */
function comparable(record: ConsumeLine | LineInput) {
  const { retinues, fileIds, ...form } = formOf(record)
  return {
    ...form,
    retinues: retinues.map(({ userId }) => userId),
    fileIds: fileIds.map(({ fileId }) => fileId).sort(),
  }
}

/**
 * Returns the two functions that save the form of a consumption record. `lineId` is the record's id, "" for a new
 * record. Call both when the user saves the form, in this order:
 * - `ready()` waits for a list of the user's newest records, which `save` needs after a lost response. Pass the promise
 *   on in `waits` of the function that `useSubmitBlockers` returns. If the list can't be loaded, the user is asked
 *   whether to save without it.
 * - `save(record)` blocks the page and sends the record to the server. It resolves to true if the record is saved, and
 *   otherwise to false: the user cancelled, or has read why it isn't saved.
 *
 * No expense is saved twice: after a lost response, `save` looks for the new record in the user's list, or asks the
 * user.
 */
export function useRecordSaving(lineId: string) {
  const { api, utils } = useShared()
  const track = useTrackedSend('record')
  const showInterrupted = useInterruptedSubmissions(['record'])

  const requestNewest = (request: Api['request']) =>
    requestRecords(request, { page: 1, limit: 10, sort: RecordSorting.created })
  /** the ten newest records before the first try to save: a record that is only in a later list is new */
  let before: ReturnType<typeof requestNewest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (request) => {
    // The first try to save may have added the new record, and `before` must not contain it: don't load `before` again.
    if (isTried) return true
    before = requestNewest(request)
    return outcomeOf(await before) !== 'unknown'
  })
  if (!lineId) void load()

  async function add(record: LineInput) {
    isTried = true
    const response = await track(() => api.requestSilently('reimLineAdd', record))
    // A success without an id doesn't prove that the record was created: treat it like a lost response.
    return response.retCode === RetCode.ok && !response.data ? { retCode: RetCode.noResponse } : response
  }

  const update = (record: LineInput, lineId: string) =>
    retryOnce(() => api.requestSilently('reimLineUpdate', { ...record, lineId, autoStatus: AutoState.saved }))

  const matches = (line: ConsumeLine, record: LineInput) => matchesAll(comparable(line), comparable(record))
  const save = useRowForm({
    async rows(record: LineInput, lineId) {
      // If an existing record was edited, its content doesn't show whether the edit was saved, because the server
      // changes some amounts and names. Return undefined, which means unknown.
      if (lineId) return undefined
      const [oldRows, newestRows] = await Promise.all([
        before && rowsOf(before),
        rowsOf(requestNewest(api.requestSilently)),
      ])
      // Without `oldRows`, a record with the same content may be the new one or an older one: return undefined, which
      // means unknown. If there is no such record, the new one wasn't saved: return `[]`.
      if (!oldRows) return newestRows?.some((line) => matches(line, record)) ? undefined : newestRows && []
      // Both lists have up to ten records, the newest first. Return the records above the first one that is also in
      // `oldRows`: only these are new. A record further down is old even if `oldRows` lacks it: it has moved up into
      // the newest ten because another record was deleted.
      const end = newestRows?.findIndex(({ lineId }) => oldRows.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? newestRows : newestRows?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    mayDuplicate: true,
    /**
     * Runs if an earlier try may have saved the record, but `rows` hasn't found it. If the list `before` has loaded,
     * `rows` will find the record once it arrives: return undefined, so that nothing is sent for now. Without this
     * list, a record with the same content may be the new one or an older one: ask the user whether to save another
     * record.
     */
    async decide(earlier, isSame) {
      if (before && (await rowsOf(before))) return undefined
      const now = requestNewest(api.requestSilently)
      if (!(await rowsOf(now))?.some((line) => matches(line, earlier))) return undefined
      const isAnother = await utils.confirm(
        isSame ? '已有相同的消费记录，是否再保存一条？' : '修改前的内容可能已保存，是否将本次内容另存一条？',
      )
      if (!isAnother) return isSame ? 'saved' : 'cancelled'
      before = now
      return 'another'
    },
    msg: '正在提交，请稍候...',
    unknownOutcome: sentKinds.record.unknownOutcome,
  })
  return {
    ready,
    save: async (record: LineInput): Promise<boolean> =>
      // If an earlier form was closed while it was saving a new record, that record may be the same expense.
      // `showInterrupted` then asks the user to check the list of records, and resolves to true: save nothing now.
      (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId)),
  }
}
