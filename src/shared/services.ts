// The services `utils` and `api`. `business` is in another module, so that the sign-in page loads faster.
import { usePhone, type Phone } from '@/phone'
import type { PagePath, ParameterName, ParamsOf } from '@/between-pages'
import { createApi } from './api'
import { createUtils, type Utils } from './utils'

/** Creates `utils` and `api` for one page. Pages and widgets get them from `useServices` or `useShared`. */
export function createServices(phone: Phone) {
  const utils: Utils = createUtils(phone)
  return {
    /** functions for pages, the storage, toasts, the environment, dates and texts */
    utils,
    /** the client of the API server */
    api: createApi(phone, utils),
  }
}

/**
 * Returns `utils` and `api`, which a page shares with its widgets. Call it during `setup`. If you also need `business`,
 * use `useShared`.
 */
export const useServices = () => usePhone().perPage(createServices)

/**
 * Returns the parameters in the address of the current page, as texts; "" for a missing parameter. Call it during
 * `setup`, with the path of the page: `const { no } = usePageParams('components/insurance/ins-detail')`. The path only
 * sets the type of the result. A composable for several pages passes all their paths.
 *
 * Read each parameter by its name: a copy such as `{ ...params }` is always empty.
 */
export function usePageParams<Path extends PagePath>(..._pages: Path[]): ParamsOf<Path> {
  const { getUrlParam } = useServices().utils
  return new Proxy({} as ParamsOf<Path>, { get: (_, name) => getUrlParam(name as ParameterName) })
}
