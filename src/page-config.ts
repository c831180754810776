// The addresses and storage keys that the emulated phone itself uses, such as the address of the sign-in page.
import type { PagePath, Stored } from '@/between-pages'
import type { PageConfig } from './phone'
import { settings } from './settings'
import { addressOf } from './shared/utils/pages'

const hasTaxi = Object.values(settings.taxi).every(Boolean)

export const pageConfig: PageConfig = {
  signIn: 'login-mv' satisfies PagePath,
  ended: {
    out: addressOf('login-mv', { elsewhere: 'out' }),
    in: addressOf('login-mv', { elsewhere: 'in' }),
  },
  home: 'components/main/main-mv' satisfies PagePath,
  homeData: ['userID', 'code'] satisfies (keyof Stored)[],
  taxi: addressOf(hasTaxi ? 'components/taxi/taxi-web-app' : 'components/main/unopen'),
  taxiWebApp: hasTaxi ? settings.taxi.address : undefined,
  lists: {
    approval: (params) => addressOf('components/approval/approval-main', params),
    orderList: (params) => addressOf('components/personal/order/order-main', params),
    applyList: (params) => addressOf('components/main/search', params),
  },
  drafts: { travel: 'edittravel', reim: 'expense', loan: 'loan' } satisfies Record<string, keyof Stored>,
}
