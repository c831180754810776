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

/** What the form shows of a record, however the server writes days and amounts. */
function shown(record: ConsumeLine | LineInput) {
  const { retinues, fileIds, ...form } = formOf(record)
  return {
    ...form,
    retinues: retinues.map(({ userId }) => userId),
    fileIds: fileIds.map(({ fileId }) => fileId).sort(),
  }
}

/** Saves a record, a new one where it has no `lineId`, so that no expense stands there twice. */
export function useRecordSaving(lineId: string) {
  const { api } = useShared()
  const noted = useTrackedSend('record')
  const hasLeft = useInterruptedSubmissions(['record'])

  const newest = (ask: Api['request']) =>
    requestRecords(ask, { page: 1, limit: 10, sort: RecordOrder.created })
  /** what stood there before the first try: a new record is known by it */
  let before: ReturnType<typeof newest> | undefined
  let isTried = false
  const { load, ready } = useOptionalData('已有消费记录', async (ask) => {
    // Whatever stands there later may be its own.
    if (isTried) return true
    before = newest(ask)
    return outcomeOf(await before) !== 'unknown'
  })
  if (!lineId) void load()

  async function add(record: LineInput) {
    isTried = true
    const answer = await noted(() => api.requestSilently('reimLineAdd', record))
    // Without its number nobody knows whether it was made.
    return answer.retCode === RetCode.ok && !answer.data ? { retCode: RetCode.noResponse } : answer
  }

  const update = (record: LineInput, lineId: string) =>
    retryOnce(() => api.requestSilently('reimLineUpdate', { ...record, lineId, autoStatus: AutoState.saved }))

  const matches = (line: ConsumeLine, record: LineInput) => matchesAll(shown(line), shown(record))
  const save = useRowForm({
    async rows(record: LineInput, lineId) {
      // The sums and names of a record are the server's: whether it holds a change can't be seen.
      if (lineId) return undefined
      const [known, now] = await Promise.all([before && rowsOf(before), rowsOf(newest(api.requestSilently))])
      // Nobody knows an older one from it that tells the same.
      if (!known) return now?.some((line) => matches(line, record)) ? undefined : now && []
      // Whatever stands below one that was there before may have moved up from the next page.
      const end = now?.findIndex(({ lineId }) => known.some((line) => line.lineId === lineId)) ?? -1
      return end < 0 ? now : now?.slice(0, end)
    },
    key: (line) => line.lineId,
    matches,
    save: (record, lineId) => (lineId ? update(record, lineId) : add(record)),
    isDoubled: true,
    msg: '正在提交，请稍候...',
    unknownOutcome: sentKinds.record.unknownOutcome,
  })
  return {
    /** Without a look at what stands there already nobody finds a record whose answer gets lost. */
    ready,
    /** Answers whether the server has the record now; the user knows why it hasn't. */
    save: async (record: LineInput): Promise<boolean> =>
      // A new one may be what another page has sent, and nobody has heard of.
      (!!lineId || !(await hasLeft())) && !!(await save(record, lineId)),
  }
}
