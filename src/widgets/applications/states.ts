// The states that an application for money goes through: how they look, and what its applicant can do in them.

export interface Look {
  icon?: string
  color: string
}
export type Looks = Record<string, Look | undefined>

export const approval: Look = { icon: 'assets:status_sp.png', color: '#13b2ff' }
export const payment: Look = { icon: 'assets:status_zf.png', color: '#ffa800' }
export const refusal: Look = { icon: 'assets:status_bh.png', color: '#fa4e4e' }
export const settled: Look = { color: '#7d7d7d' }

export const stateLooks: Looks = {
  '10': approval,
  '20': approval,
  '22': approval,
  '24': payment,
  '26': refusal,
  '28': refusal,
  '30': approval,
  '90': settled,
  '95': refusal,
}

/** It can be taken back until somebody has decided. */
export const isOpen = (status: string, checkBy?: string): boolean => ['10', '20'].includes(status) && !checkBy

/** It was sent back, and can be filled in anew. */
export const isSentBack = (status = ''): boolean => ['26', '28'].includes(status)
