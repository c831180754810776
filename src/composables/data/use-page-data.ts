import { shallowReactive } from 'vue'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared, type Api } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import { loadErrorOf, noData, noResponse, reasonIn, type LoadError } from './use-error-toast'
import { useLatestRequest } from './use-latest-request'

export interface PageData<T> {
  /** the data that the page is about; undefined until loaded */
  data?: T
  /** why there is no data: loading has failed, or the data doesn't exist */
  loadError?: LoadError
  /** how often loading has ended, successfully or not */
  loadCount: number
  /** Loads the data again. If that fails, the earlier data stays. A toast shows only some errors: see `api.request`. */
  load: () => Promise<void>
}

/** The `api` that `usePageData` passes to `fetchData`. It collects the errors of the requests for `loadError`. */
export type PageDataApi = Pick<Api, 'request' | 'requestData'>

/**
 * Loads the data that a page is about, as soon as the page opens. Returns a reactive object. Pass it to the widget
 * `page-frame` as `record`: the widget shows the page's content once the data has loaded, or `loadError` if there is
 * none.
 *
 * `fetchData(api)` resolves to the data, or to undefined if there is none or loading has failed. It should send its
 * requests with this `api`: `loadError` then has the server's reason. Otherwise `loadError` is 加载失败，点击重试.
 *
 * While the data loads, the page shows `msg`, and the user can only go back. With an empty `msg` the page stays usable.
 */
export function usePageData<T>(
  fetchData: (api: PageDataApi) => Promise<T | undefined>,
  msg = '正在加载中，请稍候',
): PageData<T> {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatestRequest()

  async function load(): Promise<void> {
    const errors: LoadError[] = []
    async function request(...options: Parameters<Api['request']>) {
      const response = await api.request(...options)
      const error = outcomeOf(response) === 'empty' ? noData(reasonIn(response)) : loadErrorOf(response)
      if (error) errors.push(error)
      return response
    }
    const requestData = async (...options: Parameters<Api['request']>) => (await request(...options)).data
    const fetched = fetchData({
      request: request as Api['request'],
      requestData: requestData as Api['requestData'],
    })
    await latest(msg ? busy(fetched, msg) : fetched, (data) => {
      pageData.data = data ?? pageData.data
      const error = errors.find(({ canRetry }) => canRetry) ?? errors[0] ?? noResponse
      pageData.loadError = pageData.data ? undefined : error
      pageData.loadCount++
    })
  }
  const pageData = shallowReactive<PageData<T>>({ loadCount: 0, load })
  void load()
  return pageData
}
