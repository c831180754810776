import { shallowReactive } from 'vue'
import { useBusy } from './use-busy'
import { useLatest } from './use-latest'

export interface PageRecord<T> {
  /** nothing before it has come */
  data?: T
  /** it could not be had, and may be asked for again */
  isMissing: boolean
  load: () => Promise<void>
}

/**
 * The record that a page is about, asked for when the page opens. `page-frame` shows the page once it is there. `msg`
 * tells what the user waits for; without it the page stays in use meanwhile.
 */
export function useRecord<T>(ask: () => Promise<T | undefined>, msg = '正在加载中，请稍候'): PageRecord<T> {
  const busy = useBusy({ mayLeave: true })
  const latest = useLatest()
  const record = shallowReactive<PageRecord<T>>({
    isMissing: false,
    load: () =>
      latest(msg ? busy(ask(), msg) : ask(), (data) => {
        // What is shown already stays when it can't be had anew.
        record.data = data ?? record.data
        record.isMissing = !record.data
      }),
  })
  void record.load()
  return record
}
