// The services without what pages know of the business. The sign-in page does with them, and comes the sooner.
import { usePhone, type Phone } from '@/phone'
import { createApi } from './api'
import type { PagePath, ParameterName, ParamsOf } from './tables'
import { createUtils } from './utils'

export function createServices(phone: Phone) {
  const utils = createUtils(phone)
  return { utils, api: createApi(phone, utils) }
}

export const useServices = () => usePhone().perPage(createServices)

/**
 * What the page was opened with. It names itself, by its address; behaviour that several pages share names them all.
 */
export function usePageParams<Path extends PagePath>(..._pages: Path[]): ParamsOf<Path> {
  const { getUrlParam } = useServices().utils
  return new Proxy({} as ParamsOf<Path>, { get: (_, name) => getUrlParam(name as ParameterName) })
}
