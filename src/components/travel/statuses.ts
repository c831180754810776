// How the states of a trip application look in its list and on its detail page, and what its applicant can do in them.
import { approval, refusal, settled, type Looks } from '@/widgets/applications/states'

export const matterLooks: Looks = { '20': approval, '26': refusal, '90': settled, '95': refusal }

/** It can be taken back until somebody has decided. */
export const isOpen = (status: string, checkBy?: string): boolean => status === '20' && !checkBy
