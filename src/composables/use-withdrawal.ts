import { usePhone } from '@/phone'
import { useShared, type Api, type ResponseRecord } from '@/shared'
import { applications, requests, type ApplicationKind } from './applications'
import { once } from './once'
import { useSending } from './use-sending'
import type { BadgeChannel } from './use-status-tabs'

export interface Withdrawable {
  /** without one it is taken back at once */
  question?: string
  withdraw: (api: Api, no: string) => Promise<ResponseRecord<unknown>>
  /** how many are still under way, told on the channel of their badge */
  count?: (api: Api) => Promise<number | undefined>
  badge?: BadgeChannel
}

/**
 * Takes back what was applied for or ordered, when its owner insists. True when the server agreed; after false it is
 * worth another look, since an approver may have been faster, or the answer was lost; nothing when nothing was sent.
 */
export function useTakeBack({ question, withdraw, count, badge }: Withdrawable) {
  const phone = usePhone()
  const { api, utils } = useShared()
  const send = useSending()
  const badges = badge && phone.channel(badge)

  /** The count arrives when a page that shows the application has closed already. */
  async function postCount() {
    const underWay = await count?.(api)
    if (underWay !== undefined) badges?.post({ result: { index: '1', count: underWay } })
  }

  return once(async (no: string): Promise<boolean | undefined> => {
    if (question && !(await utils.isMeant(question))) return undefined
    const answer = await send(() => withdraw(api, no))
    if (!answer) return false
    utils.toast(answer.retMsg)
    void postCount()
    return true
  })
}

export const useWithdrawal = (kind: ApplicationKind | 'matter') =>
  useTakeBack(kind === 'matter' ? requests.matter : { question: '确认取消该申请?', ...applications[kind] })
