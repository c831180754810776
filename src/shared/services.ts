// The services without `business`. The sign-in page needs only these, and loads faster without `business`.
import { usePhone, type Phone } from '@/phone'
import { createApi } from './api'
import type { PagePath, ParameterName, ParamsOf } from './tables'
import { createUtils } from './utils'

/** Creates `utils` and `api` for one page. Pages get them from `useServices` or `useShared`. */
export function createServices(phone: Phone) {
  const utils = createUtils(phone)
  return { utils, api: createApi(phone, utils) }
}

/** Returns `utils` and `api` of the current page. Like `useShared`, but without `business`. Call it during `setup`. */
export const useServices = () => usePhone().perPage(createServices)

/**
 * Returns the parameters in the address of the current page. All are texts, "" if missing. Call it during `setup`, with
 * the page's own path, which determines the type of the result. A composable that several pages use passes the paths of
 * all of them.
 *
 * Read each parameter by its name, as in `params.no` or `const { no } = params`. A copy such as `{ ...params }` is
 * always empty.
 */
export function usePageParams<Path extends PagePath>(..._pages: Path[]): ParamsOf<Path> {
  const { getUrlParam } = useServices().utils
  return new Proxy({} as ParamsOf<Path>, { get: (_, name) => getUrlParam(name as ParameterName) })
}
