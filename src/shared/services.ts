// The services without `business`. The sign-in page needs only these, and loads faster without `business`.
import { usePhone, type Phone } from '@/phone'
import { createApi } from './api'
import type { PagePath, ParameterName, ParamsOf } from './tables'
import { createUtils } from './utils'

/**
 * Creates the services `utils` (pages, storage, toasts, dates) and `api` (requests to the server) for one page. Don't
 * call it in a page: use `useServices` or `useShared`, which return the same `utils` and `api` for the page and all its
 * widgets.
 */
export function createServices(phone: Phone) {
  const utils = createUtils(phone)
  return { utils, api: createApi(phone, utils) }
}

/**
 * Returns `utils` (pages, storage, toasts, dates) and `api` (requests to the server) of the current page; in a widget,
 * those of its page. Call it during `setup`. `useShared` returns `business` too.
 */
export const useServices = () => usePhone().perPage(createServices)

/**
 * Returns the parameters in the address of the current page. All are texts, "" if missing. Call it during `setup` with
 * the page's own path: `usePageParams('components/travel/city-list')`. The path only determines the type of the result.
 * In a composable for several pages, pass the paths of all of them.
 *
 * Read each parameter by its name, as in `params.no` or `const { no } = params`. A copy such as `{ ...params }` is
 * always empty.
 */
export function usePageParams<Path extends PagePath>(..._pages: Path[]): ParamsOf<Path> {
  const { getUrlParam } = useServices().utils
  return new Proxy({} as ParamsOf<Path>, { get: (_, name) => getUrlParam(name as ParameterName) })
}
