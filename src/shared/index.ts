// The services that pages and widgets use: `utils`, `api` and `business`.
import { usePhone, type Phone } from '@/phone'
import type { Api } from './api'
import { createBusiness, type Business } from './business'
import { createServices } from './services'
import type { Utils } from './utils'

interface Shared extends ReturnType<typeof createServices> {
  /** functions for codes, states, amounts, dates, validation, approvals, flights and hotels */
  business: Business
}

function createShared(phone: Phone): Shared {
  const { utils, api } = phone.perPage(createServices)
  return { utils, api, business: createBusiness(phone, api, utils) }
}

/**
 * Returns `utils`, `api` and `business`. Each open page has its own instances, which its widgets share. Call this
 * function during `setup`.
 */
export const useShared = (): Shared => usePhone().perPage(createShared)

export { usePageParams } from './services'
export type { Api, Business, Utils }
export type { ListFooter, TabBadge } from './business'
