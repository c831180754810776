// What the phone has to know of the pages, checked against their tables.
import type { PageConfig } from './phone'
import { settings } from './settings'
import type { PagePath, Stored } from './shared/tables'
import { addressOf } from './shared/utils/pages'

const hasTaxi = Object.values(settings.taxi).every(Boolean)

export const pageConfig: PageConfig = {
  signIn: 'login-mv' satisfies PagePath,
  ended: {
    out: addressOf('login-mv', { elsewhere: 'out' }),
    in: addressOf('login-mv', { elsewhere: 'in' }),
  },
  home: 'components/main/main-mv' satisfies PagePath,
  taxi: addressOf(hasTaxi ? 'components/taxi/taxi-web-app' : 'components/main/unopen'),
  lists: {
    approval: (given) => addressOf('components/approval/approval-main', given),
    orderList: (given) => addressOf('components/personal/order/order-main', given),
    applyList: (given) => addressOf('components/main/search', given),
  },
  drafts: { travel: 'edittravel', reim: 'expense', loan: 'loan' } satisfies Record<string, keyof Stored>,
}
