import { AutoState, RecordSorting } from '#domain/codes/lines'
import { RetCode } from '#domain/codes/ret-code'
import type { ConsumeLine, LineInput } from '#domain/records/line'
import { requestRecords } from '@/composables/lists/use-selection'
import { sentKinds } from '@/composables/sending/sent-kinds'
import { useInterruptedSubmissions, useTrackedSend } from '@/composables/sending/use-pending-store'
import { matchesAll, useRowForm } from '@/composables/sending/use-row-form'
import { useShared } from '@/shared'
import { rowsOf } from '@/shared/outcomes'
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

/** Saves a consumption record. `lineId` is the record's id, "" for a new record. */
export function useRecordSaving(lineId: string) {
  const { api } = useShared()
  const track = useTrackedSend('record')
  const showInterrupted = useInterruptedSubmissions(['record'])

  const loadNewest = (limit: number) =>
    rowsOf(requestRecords(api.requestSilently, { page: 1, limit, sort: RecordSorting.created }))
  const loadOlder = () => loadNewest(30)
  /**
   * the records that the user has before the new one is sent: some may have the same content. There are more than in
   * the later list, which may have moved up because others were deleted.
   */
  let older = lineId ? undefined : loadOlder()

  async function add(record: LineInput) {
    if (!(await older)) await (older = loadOlder())
    const response = await track(() => api.requestSilently('reimLineAdd', record))
    // A success without an id doesn't prove that the record was created: treat it like a lost response.
    return response.retCode === RetCode.ok && !response.data ? { retCode: RetCode.noResponse } : response
  }

  const matches = (line: ConsumeLine, record: LineInput) => matchesAll(comparable(line), comparable(record))
  const save = useRowForm({
    async rows(record: LineInput) {
      const [known, newest] = await Promise.all([older, loadNewest(10)])
      if (known) return newest?.filter(({ lineId }) => !known.some((line) => line.lineId === lineId))
      // Without the older records, a matching record may be the new one or an older one.
      return newest?.some((line) => matches(line, record)) ? undefined : newest
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) =>
      lineId
        ? api.requestSilently('reimLineUpdate', { ...record, lineId, autoStatus: AutoState.saved })
        : add(record),
    addsTwice: true,
    msg: '正在提交，请稍候...',
    unknownOutcome: sentKinds.record.unknownOutcome,
  })

  /**
   * Blocks the page and sends the record to the server. After a lost response, looks for the new record in the list, so
   * that the record isn't added twice. Resolves to false if the user has read why the record isn't saved.
   */
  return async (record: LineInput): Promise<boolean> =>
    // Send nothing if `showInterrupted` has just told the user to look for an earlier record that may be saved.
    (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId))
}
