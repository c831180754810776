import { useOptionalData } from '@/composables/forms/use-optional-data'
import { requestRecords } from '@/composables/lists/use-selection'
import { retryOnce } from '@/composables/sending/outcomes'
import { sentKinds } from '@/composables/sending/sent-kinds'
import { useInterruptedSubmissions, useTrackedSend } from '@/composables/sending/use-pending-store'
import { matchesAll, useRowForm } from '@/composables/sending/use-row-form'
import { useShared, type Api } from '@/shared'
import { AutoState, RecordOrder } from '@/shared/codes/lines'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf, rowsOf } from '@/shared/outcomes'
import type { ConsumeLine, LineInput } from '@/shared/records/line'
import { formOf } from './record-form'

/** Returns what the form shows of a record, in one format: servers write days and amounts differently. */
function comparable(record: ConsumeLine | LineInput) {
  const { retinues, fileIds, ...form } = formOf(record)
  return {
    ...form,
    retinues: retinues.map(({ userId }) => userId),
    fileIds: fileIds.map(({ fileId }) => fileId).sort(),
  }
}

/**
 * Saves the consumption record with this id, or a new one if `lineId` is "". No expense is saved twice, even if a
 * response is lost. Wait for `ready` before calling `save`.
 */
export function useRecordSaving(lineId: string) {
  const { api, utils } = useShared()
  const track = useTrackedSend('record')
  const showInterrupted = useInterruptedSubmissions(['record'])

  const requestNewest = (request: Api['request']) =>
    requestRecords(request, { page: 1, limit: 10, sort: RecordOrder.created })
  /** the newest records before the first try: a record that isn't among them is the new one */
  let before: ReturnType<typeof requestNewest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (request) => {
    // After the first try it is too late to load the list from before: it may contain the new record.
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
      // The server sets a record's sums and names, so a change can't be recognised in the list.
      if (lineId) return undefined
      const [known, now] = await Promise.all([
        before && rowsOf(before),
        rowsOf(requestNewest(api.requestSilently)),
      ])
      // Without `before`, the new record can't be distinguished from an older one with the same content.
      if (!known) return now?.some((line) => matches(line, record)) ? undefined : now && []
      // Records below the first known one are older, though they may have been on the next page before.
      const end = now?.findIndex(({ lineId }) => known.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? now : now?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    isDoubled: true,
    /** Without the list from before the first try, only the user knows whether an equal record is this one. */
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
    /** Loads the existing records: without them, a new record can't be found after a lost response. */
    ready,
    /** Returns whether the server has the record. If not, the user has seen why. */
    save: async (record: LineInput): Promise<boolean> =>
      // If a page was closed while it saved a new record, the user first reads what is known about that record. This
      // one isn't sent yet: it may be the same expense.
      (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId)),
  }
}
