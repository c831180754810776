import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { once } from './once'
import { useBusy } from './use-busy'

/** How each kind of application is withdrawn, and which badge counts those that are still under way. */
const kinds = {
  trip: { operation: 'travelWithDraw', number: 'matterNo', count: 'travelCount', badge: 'travelcount' },
} as const

/** Takes an application back when its applicant insists; true when the server agreed. */
export function useWithdrawal(kind: keyof typeof kinds) {
  const { operation, number, count, badge } = kinds[kind]
  const phone = usePhone()
  const { api, utils } = useShared()
  const busy = useBusy()
  const badges = phone.channel(badge)

  /** The count arrives when a page that shows the application has closed already. */
  async function postCount() {
    const { retCode, data } = await api.ask(count)
    if (retCode === '200') badges.post({ result: { index: '1', count: data?.count || 0 } })
  }

  return once(async (no: string): Promise<boolean> => {
    const pressed = await phone.confirm({ message: '确认取消该申请?', ok: '确定', cancel: '取消' })
    if (pressed !== '确定') return false
    const { retCode, retMsg } = await busy(api.ask(operation, { [number]: no }), '正在提交中，请稍候')
    utils.toast(retMsg)
    if (retCode !== '200') return false
    void postCount()
    return true
  })
}
