import { shallowReactive } from 'vue'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type Api } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import { loadErrorOf, noData, noResponse, reasonIn, type LoadError } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

export interface PageData<T> {
  /** nothing before it has come */
  data?: T
  /** why it could not be had */
  loadError?: LoadError
  load: () => Promise<void>
}

/** The server's operations, for the one who reads a record. */
export type PageDataApi = Pick<Api, 'request' | 'requestData'>

/**
 * The record that a page is about, asked for when the page opens. `page-frame` shows the page once it is there. `msg`
 * tells what the user waits for; without it the page stays in use meanwhile. What goes through the `api` that `ask` is
 * given tells, too, why the server refuses it.
 */
export function usePageData<T>(
  ask: (api: PageDataApi) => Promise<T | undefined>,
  msg = '正在加载中，请稍候',
): PageData<T> {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatestRequest()

  async function load(): Promise<void> {
    const lacks: LoadError[] = []
    async function heard(...question: Parameters<Api['request']>) {
      const answer = await api.request(...question)
      const lack = outcomeOf(answer) === 'empty' ? noData(reasonIn(answer)) : loadErrorOf(answer)
      if (lack) lacks.push(lack)
      return answer
    }
    const get = async (...question: Parameters<Api['request']>) => (await heard(...question)).data
    const asked = ask({ request: heard as Api['request'], requestData: get as Api['requestData'] })
    await latest(msg ? busy(asked, msg) : asked, (data) => {
      // What is shown already stays when it can't be had anew.
      record.data = data ?? record.data
      const lack = lacks.find(({ canRetry }) => canRetry) ?? lacks[0] ?? noResponse
      record.loadError = record.data ? undefined : lack
    })
  }
  const record = shallowReactive<PageData<T>>({ load })
  void load()
  return record
}
