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
 * Returns `ready` and `save` for the form of a consumption record. `lineId` is the record's id, "" for a new record.
 *
 * When the user saves the form, first call the function that `useSubmitBlockers` has returned, with `ready()` among its
 * `waits`. Then call `save(record)`. It resolves to true if the record is saved, and to false if the user has cancelled
 * or has read why it isn't. No expense is saved twice: after a lost response, `save` looks for the record in the list,
 * or asks the user.
 */
export function useRecordSaving(lineId: string) {
  const { api, utils } = useShared()
  const track = useTrackedSend('record')
  const showInterrupted = useInterruptedSubmissions(['record'])

  const requestNewest = (request: Api['request']) =>
    requestRecords(request, { page: 1, limit: 10, sort: RecordSorting.created })
  /** the newest records, requested before the first try to save. A record that isn't among them must be the new one. */
  let before: ReturnType<typeof requestNewest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (request) => {
    // Don't load the list after the first try to save a record: it may then contain the new record.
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
      // An edited record can't be recognised by its content: the server sets some of its sums and names itself.
      if (lineId) return undefined
      const [known, now] = await Promise.all([
        before && rowsOf(before),
        rowsOf(requestNewest(api.requestSilently)),
      ])
      // Without the list from before the first try, a record with the same content may be the new one or an older one:
      // return undefined, which means unknown.
      if (!known) return now?.some((line) => matches(line, record)) ? undefined : now && []
      // The newest records come first, so the new ones are those above the first known one. It isn't enough to leave
      // out the known ones: `known` has only ten records, so an older record can be missing there too.
      const end = now?.findIndex(({ lineId }) => known.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? now : now?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    mayDuplicate: true,
    /**
     * Asks the user whether to save another record, if the server has one with the same content as the earlier try.
     * This is only necessary without the list from before the first try: with it, `rows` finds the new record.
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
     * Waits for the user's newest records, which are loaded when the form opens, and retries if that has failed.
     * Resolves to `undefined`, or to `{ missing }` with their name if they are still missing. After a lost response,
     * `save` compares these records with the current list to find the new one.
     */
    ready,
    /**
     * Blocks the page and saves the record. Returns whether the server has it. If not, the user has cancelled or has
     * read why.
     */
    save: async (record: LineInput): Promise<boolean> =>
      // If a page was closed while it saved a new record, tell the user first what is known about that record. Don't
      // save this one yet: it may be the same expense.
      (!!lineId || !(await showInterrupted())) && !!(await save(record, lineId)),
  }
}
