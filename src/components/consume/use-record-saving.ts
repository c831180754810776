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
 * Returns the values of a record in the format of the form, to compare a record from the server with one from the form:
 * the server writes days and amounts differently.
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
 * Returns two functions with which the form of a consumption record is saved. `lineId` is the record's id, "" for a new
 * record. Call them in this order when the user saves the form:
 * - `ready()` waits for data that `save` needs. Pass the promise on in `waits` of the function that `useSubmitBlockers`
 *   returns.
 * - `save(record)` sends the record to the server. It resolves to true if the record is saved, and to false if the user
 *   cancelled or has read why it isn't saved.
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
  /** the newest records before the first try to save; a record that only a later list contains is the new one */
  let before: ReturnType<typeof requestNewest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (request) => {
    // `before` must not contain the new record: don't load it again after the first try to save.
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
      // The server changes some amounts and names in an edited record, so the record can't be found by its content:
      // return undefined, which means unknown.
      if (lineId) return undefined
      const [known, now] = await Promise.all([
        before && rowsOf(before),
        rowsOf(requestNewest(api.requestSilently)),
      ])
      // `before` couldn't be loaded. If a record has the same content, it may be the new one or an older one: return
      // undefined, which means unknown.
      if (!known) return now?.some((line) => matches(line, record)) ? undefined : now && []
      // Both lists have up to ten records, the newest first. The new records are at the top of `now`, above the first
      // one that is also in `known`. Further down, `known` may lack an old record too: if a record was deleted, an
      // older one has moved up into `now`.
      const end = now?.findIndex(({ lineId }) => known.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? now : now?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    mayDuplicate: true,
    /**
     * Runs if an earlier try may have saved the record. If the list `before` has loaded, `rows` finds out whether it
     * has, so there is nothing to ask. Without this list, a record with the same content may also be an older one: the
     * user has to say whether to save another record.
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
    /**
     * Waits for the user's newest records, and loads them again if that has failed. `save` needs them to find the new
     * record after a lost response. Pass the promise on in `waits` of the function that `useSubmitBlockers` returns: if
     * the records are still missing, the user is asked whether to save without them.
     */
    ready,
    /**
     * Blocks the page and saves the record. Resolves to true once the server has it, and to false if the user cancelled
     * or has read why it isn't saved.
     */
    save: async (record: LineInput): Promise<boolean> =>
      // An earlier form may have been closed while its new record was being saved. `showInterrupted` then tells the
      // user what is known about that record, and returns true. Don't save this record: it may be the same expense.
      (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId)),
  }
}
