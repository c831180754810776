// How the states of a trip application look in its list and on its detail page, and what its applicant can do in them.
export const matterLooks: Record<string, { icon?: string; color: string } | undefined> = {
  '20': { icon: 'assets:status_sp.png', color: '#13b2ff' },
  '26': { icon: 'assets:status_bh.png', color: '#fa4e4e' },
  '90': { color: '#7d7d7d' },
  '95': { icon: 'assets:status_bh.png', color: '#fa4e4e' },
}

/** It can be taken back until somebody has decided. */
export const isOpen = (status: string, checkBy?: string): boolean => status === '20' && !checkBy
