import { AutoState, RecordSorting } from '#domain/codes/lines'
import { RetCode } from '#domain/codes/ret-code'
import type { ConsumeLine, LineInput } from '#domain/records/line'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { requestRecords } from '@/composables/lists/use-selection'
import { retryOnce } from '@/composables/sending/outcomes'
import { sentKinds } from '@/composables/sending/sent-kinds'
import { useInterruptedSubmissions, useTrackedSend } from '@/composables/sending/use-pending-store'
import { matchesAll, useRowForm } from '@/composables/sending/use-row-form'
import { useShared, type Api } from '@/shared'
import { outcomeOf, rowsOf } from '@/shared/outcomes'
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
 * Saves a consumption record. `lineId` is the record's id, "" for a new record. When the user saves the form, wait for
 * `ready` first, and then call `save`.
 */
export function useRecordSaving(lineId: string) {
  const { api, utils } = useShared()
  const track = useTrackedSend('record')
  const showInterrupted = useInterruptedSubmissions(['record'])

  const requestNewest = (request: Api['request']) =>
    requestRecords(request, { page: 1, limit: 10, sort: RecordSorting.created })
  /** the user's ten newest records, loaded before the new record is sent */
  let listBefore: ReturnType<typeof requestNewest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (request) => {
    // `listBefore` must not contain the new record: load the list only before the record is sent.
    if (isTried) return true
    listBefore = requestNewest(request)
    return outcomeOf(await listBefore) !== 'unknown'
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
      // An edited record can't be compared with the form, because the server changes some amounts and names.
      if (lineId) return undefined
      const [oldRows, newestRows] = await Promise.all([
        listBefore && rowsOf(listBefore),
        rowsOf(requestNewest(api.requestSilently)),
      ])
      // Without `oldRows`, a matching record may be the new one or an older one: return undefined, for an unknown
      // outcome. If no record matches, the new one isn't in the list: return [].
      if (!oldRows) return newestRows?.some((line) => matches(line, record)) ? undefined : newestRows && []
      // The newest records come first: return those above the first old one. Those below it are old too, even if they
      // aren't among the ten in `oldRows`.
      const end = newestRows?.findIndex(({ lineId }) => oldRows.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? newestRows : newestRows?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    async decide(earlier, isSame) {
      // If `listBefore` has loaded, the function `rows` above finds the new record: don't ask the user.
      if (listBefore && (await rowsOf(listBefore))) return undefined
      const now = requestNewest(api.requestSilently)
      // If no record matches `earlier`, send nothing: the earlier request may still arrive.
      if (!(await rowsOf(now))?.some((line) => matches(line, earlier))) return undefined
      const isAnother = await utils.confirm(
        isSame ? '已有相同的消费记录，是否再保存一条？' : '修改前的内容可能已保存，是否将本次内容另存一条？',
      )
      if (!isAnother) return isSame ? 'saved' : 'cancelled'
      listBefore = now
      return 'another'
    },
    msg: '正在提交，请稍候...',
    unknownOutcome: sentKinds.record.unknownOutcome,
  })
  return {
    /** Waits for the list of the user's newest records. Pass its promise to `useSubmitBlockers`. */
    ready,
    /**
     * Blocks the page and sends the record to the server. After a lost response, looks for the new record in the list,
     * or asks the user, so that the record isn't added twice. Resolves to false if the user has cancelled, or has read
     * why the record isn't saved.
     */
    save: async (record: LineInput): Promise<boolean> =>
      // Send nothing if `showInterrupted` has just told the user to look for an earlier record that may be saved.
      (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId)),
  }
}
