// The services without what pages know of the business. The sign-in page does with them, and comes the sooner.
import { usePhone, type Phone } from '@/phone'
import { createApi } from './api'
import { createUtils } from './utils'

export function createServices(phone: Phone) {
  const utils = createUtils(phone)
  return { utils, api: createApi(phone, utils) }
}

export const useServices = () => usePhone().own(createServices)
