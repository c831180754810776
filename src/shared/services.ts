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
 * Returns the parameters in the address of the current page. All are texts, "" if missing. Call it during `setup`, and
 * read the parameters by name: `{ ...usePageParams(path) }` is empty.
 *
 * The paths only determine the type of the result. A page passes its own path; a composable that several pages use
 * passes the paths of all of them.
 */
export function usePageParams<Path extends PagePath>(..._pages: Path[]): ParamsOf<Path> {
  const { getUrlParam } = useServices().utils
  return new Proxy({} as ParamsOf<Path>, { get: (_, name) => getUrlParam(name as ParameterName) })
}
