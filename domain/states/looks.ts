// The icons of applications' states, and the roles of their colours.
import type { StateTone } from './status'

/** The icon of a state, and the role of its colour. */
export interface Look {
  icon?: string
  tone: StateTone
}

export const looks = {
  approval: { icon: 'assets:status_sp.png', tone: 'active' },
  payment: { icon: 'assets:status_zf.png', tone: 'money' },
  repayment: { icon: 'assets:status_hk.png', tone: 'active' },
  rejected: { icon: 'assets:status_bh.png', tone: 'danger' },
  settled: { tone: 'quiet' },
} satisfies Record<string, Look>
